/*
 * Extends a tree widget with nodes that can be found by a number or a text, and reports changes of
 * the current node that come from the user. Events for the widget and for its viewport both pass
 * through HandleInput, which compares the current item before and after the inherited handling and
 * fires OnUserChange if user input moved it. A change made by the program outside such an event
 * fires nothing here. The lookups share FindNodes, which walks the whole tree.
 */
#include "TreeViewNew.h"

#include <QEvent>
#include <QTreeWidgetItemIterator>

void Tqrv_TreeNode::Expand(bool AExpandToRoot, bool AExpandToDown)
{
    if (AExpandToDown)
        setExpanded(true);
    if (AExpandToRoot)
        for (QTreeWidgetItem *Node = parent(); Node; Node = Node->parent())
            Node->setExpanded(true);
}

TTreeViewNew::TTreeViewNew()
{
    setHeaderHidden(true);
    connect(this, &QTreeWidget::itemClicked, this, [this] { OnUserClick(); });
}

Tqrv_TreeNode *TTreeViewNew::AddChild(QTreeWidgetItem *AParent, const QString &AText)
{
    auto *Node = new Tqrv_TreeNode(QStringList(AText));
    (AParent ? AParent : invisibleRootItem())->addChild(Node);
    return Node;
}

Tqrv_TreeNode *TTreeViewNew::InsertNode(QTreeWidgetItem *ASibling, const QString &AText)
{
    auto *Node = new Tqrv_TreeNode(QStringList(AText));
    QTreeWidgetItem *Parent = ASibling->parent() ? ASibling->parent() : invisibleRootItem();
    // The new node takes the sibling's index and pushes it down: with children A and B and B as
    // sibling, the node gets index 1 and B moves to 2.
    Parent->insertChild(Parent->indexOfChild(ASibling), Node);
    return Node;
}

// The nodes that AWanted chooses, in the tree's order.
template<class T>
static QList<Tqrv_TreeNode *> FindNodes(const TTreeViewNew &ATree, const T &AWanted)
{
    QList<Tqrv_TreeNode *> Result;
    // The iterator accepts no const tree, hence the cast. Items of other classes are skipped.
    for (QTreeWidgetItemIterator i(const_cast<TTreeViewNew *>(&ATree)); *i; ++i)
        if (auto *Node = dynamic_cast<Tqrv_TreeNode *>(*i); Node && AWanted(*Node))
            Result.append(Node);
    return Result;
}

Tqrv_TreeNode *TTreeViewNew::GetNodeByTag(int ATag) const
{
    // Of several nodes with the same tag the first in tree order wins; value(0) of an empty list
    // is null.
    return FindNodes(*this, [&](const Tqrv_TreeNode &ANode) { return ANode.Tag == ATag; }).value(0);
}

Tqrv_TreeNode *TTreeViewNew::GetNodeByTagString(const QString &ATagString) const
{
    return FindNodes(*this, [&](const Tqrv_TreeNode &ANode) { return ANode.TagString == ATagString; })
        .value(0);
}

QList<Tqrv_TreeNode *> TTreeViewNew::GetNodes(bool ACollapsed, bool AExpanded) const
{
    return FindNodes(*this,
                     [&](const Tqrv_TreeNode &ANode) { return ANode.isExpanded() ? AExpanded : ACollapsed; });
}

void TTreeViewNew::SetSelectedNodeByTagString(const QString &ATagString)
{
    setCurrentItem(GetNodeByTagString(ATagString));
}

void TTreeViewNew::ExpandNodeByTagString(const QString &ATagString, bool AExpandToRoot, bool AExpandToDown)
{
    if (Tqrv_TreeNode *Node = GetNodeByTagString(ATagString))
        Node->Expand(AExpandToRoot, AExpandToDown);
}

template<class T>
bool TTreeViewNew::HandleInput(const QEvent &AEvent, const T &AHandle)
{
    if (!IsUserInput(AEvent))
        return AHandle();
    // A handler may delete the tree; Self is then null and currentItem is not touched.
    const QPointer<QWidget> Self = this;
    // Only compared as an address, since the handling may have deleted the item.
    const QTreeWidgetItem *Before = currentItem();
    const bool Result = AHandle();
    if (Self && currentItem() != Before)
        OnUserChange(dynamic_cast<Tqrv_TreeNode *>(currentItem()));
    return Result;
}

bool TTreeViewNew::event(QEvent *AEvent)
{
    return HandleInput(*AEvent, [&] { return QTreeWidget::event(AEvent); });
}

bool TTreeViewNew::viewportEvent(QEvent *AEvent)
{
    return HandleInput(*AEvent, [&] { return QTreeWidget::viewportEvent(AEvent); });
}
