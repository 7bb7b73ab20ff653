#pragma once

#include "Event.h"
#include "qrv_Component.h"

#include <QTreeWidget>

class Tqrv_TreeNode : public QTreeWidgetItem {
public:
    using QTreeWidgetItem::QTreeWidgetItem;

    int Tag = 0; // a number and a text by which the tree finds it
    QString TagString;

    // Opens all nodes above it, the node itself, or both.
    void Expand(bool AExpandToRoot, bool AExpandToDown);
};

class TTreeViewNew : public QTreeWidget, public Tqrv_Component {
public:
    TTreeViewNew();

    Tqrv_TreeNode *AddChild(QTreeWidgetItem *AParent, const QString &AText);    // null: at the top level
    Tqrv_TreeNode *InsertNode(QTreeWidgetItem *ASibling, const QString &AText); // before that one

    // In the tree's order, parents before their children. Null when there is none.
    Tqrv_TreeNode *GetNodeByTag(int ATag) const;
    Tqrv_TreeNode *GetNodeByTagString(const QString &ATagString) const;
    QList<Tqrv_TreeNode *> GetNodes(bool ACollapsed, bool AExpanded) const;

    // The selected node is currentItem, and setCurrentItem selects one.
    void SetSelectedNodeByTagString(const QString &ATagString);
    void ExpandNodeByTagString(const QString &ATagString, bool AExpandToRoot, bool AExpandToDown);

    TEvent<Tqrv_TreeNode *> OnUserChange; // the node is null when none is selected any more
    TEvent<> OnUserClick;

    bool IsEditing() const override { return state() == EditingState; }

protected:
    bool event(QEvent *AEvent) override;
    bool viewportEvent(QEvent *AEvent) override;

private:
    template<class T>
    bool HandleInput(const QEvent &AEvent, const T &AHandle);
};
