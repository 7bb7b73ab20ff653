/*
 * Checks the tree view: what it reports when the user or the code selects a node, and how nodes
 * are found, opened, inserted and edited. The form builds a small tree whose tags repeat and whose
 * TagString is the text in capitals, and it collects the reports in Log. Texts lists nodes by
 * their state, which lets a test compare the whole tree with one line.
 */
#include "TreeViewNew.h"

#include "qrv_Forms.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QTest>

namespace {

// Filtry (1): kapsové (2), rámečkové (3): G4 (2); Klapky (3)
struct TFStrom : Tqrv_Form {
    TFStrom()
    {
        Okno->addWidget(Tree = new TTreeViewNew, 0, 0);
        Filtry = Pridej(nullptr, "Filtry", 1);
        Kapsove = Pridej(Filtry, "kapsové", 2);
        Rameckove = Pridej(Filtry, "rámečkové", 3);
        G4 = Pridej(Rameckove, "G4", 2);
        Klapky = Pridej(nullptr, "Klapky", 3);
        // A change to no node would be logged as "-".
        Tree->OnUserChange = [this](Tqrv_TreeNode *ANode) { Log += (ANode ? ANode->TagString : "-") + ' '; };
        Tree->OnUserClick = [this] { Log += "click "; };
    }

    Tqrv_TreeNode *Pridej(Tqrv_TreeNode *AParent, const QString &AText, int ATag)
    {
        Tqrv_TreeNode *Node = Tree->AddChild(AParent, AText);
        Node->Tag = ATag;
        // The capitals keep the search text apart from the visible one and show that case matters:
        // "g4" finds nothing.
        Node->TagString = AText.toUpper();
        return Node;
    }

    QString TakeLog() { return std::exchange(Log, QString()).trimmed(); }
    QString Texts(bool ACollapsed, bool AExpanded) const
    {
        QStringList Result;
        for (const Tqrv_TreeNode *Node : Tree->GetNodes(ACollapsed, AExpanded))
            Result.append(Node->text(0));
        return Result.join(' ');
    }

    TTreeViewNew *Tree;
    Tqrv_TreeNode *Filtry, *Kapsove, *Rameckove, *G4, *Klapky;
    QString Log;
};

} // namespace

TEST(TreeView, ReportsWhatTheUserSelects)
{
    const auto F = Tqrv_Form::Create<TFStrom>();
    Show(*F);
    // A selection by code changes the current node but reports nothing.
    F->Tree->SetSelectedNodeByTagString("KLAPKY");
    EXPECT_EQ(F->Tree->currentItem(), F->Klapky);
    EXPECT_EQ(F->TakeLog(), "");
    Click(*F->Tree->viewport(), F->Tree->visualItemRect(F->Filtry).center());
    // The change is reported before the click. A second click on the same node brings the click
    // alone.
    EXPECT_EQ(F->TakeLog(), "FILTRY click");
    Click(*F->Tree->viewport(), F->Tree->visualItemRect(F->Filtry).center());
    EXPECT_EQ(F->TakeLog(), "click");
    Press(*F, Qt::Key_Down);
    // Filtry is collapsed, so the next visible node is Klapky and not a child.
    EXPECT_EQ(F->TakeLog(), "KLAPKY");
    F->Tree->SetSelectedNodeByTagString("neznámý");
    // An unknown text clears the selection instead of keeping the old one.
    EXPECT_TRUE(F->Tree->selectedItems().isEmpty());
    EXPECT_EQ(F->TakeLog(), "");
}

TEST(TreeView, FindsAndOpensItsNodes)
{
    const auto F = Tqrv_Form::Create<TFStrom>();
    // The search goes down into a branch before it moves on to the next root.
    EXPECT_EQ(F->Tree->GetNodeByTag(3), F->Rameckove); // before "Klapky"
    EXPECT_EQ(F->Tree->GetNodeByTag(4), nullptr);
    EXPECT_EQ(F->Tree->GetNodeByTagString("g4"), nullptr);
    EXPECT_EQ(F->Texts(true, true), "Filtry kapsové rámečkové G4 Klapky");
    EXPECT_EQ(F->Texts(false, false), "");

    F->Tree->ExpandNodeByTagString("G4", /*AExpandToRoot=*/true, /*AExpandToDown=*/false);
    // The nodes above G4 are opened, so it comes into view; G4 has no children and is not listed
    // as expanded.
    EXPECT_EQ(F->Texts(false, true), "Filtry rámečkové");
    F->Tree->collapseAll();
    F->Tree->ExpandNodeByTagString("RÁMEČKOVÉ", /*AExpandToRoot=*/false, /*AExpandToDown=*/true);
    // Without the way to the root, Filtry stays closed although the node inside it is open.
    EXPECT_EQ(F->Texts(false, true), "rámečkové");

    // The new node becomes a sibling right before the given one, at the root as well as deeper
    // down.
    F->Tree->InsertNode(F->Klapky, "Jiné");
    F->Tree->InsertNode(F->G4, "F7");
    EXPECT_EQ(F->Texts(true, true), "Filtry kapsové rámečkové F7 G4 Jiné Klapky");

    // Qt opens an editor just for items with this flag.
    F->Filtry->setFlags(F->Filtry->flags() | Qt::ItemIsEditable);
    EXPECT_FALSE(F->Tree->IsEditing());
    F->Tree->editItem(F->Filtry);
    EXPECT_TRUE(F->Tree->IsEditing());
}
