#include "decor/CCScrollMenu.h"
#include "decor/ScaleMenuItemSprite.h"
#include "decor/ScrollView.h"
#include "engine/file/Files.h"
#include "engine/layout/LayoutReader.h"
#include "stage/Assets.h"
#include "stage/LogCapture.h"
#include "stage/Stage.h"
#include "stage/TemporaryFolder.h"

using namespace engine;

using LayoutElementsTest = Stage;

TEST_F(LayoutElementsTest, DocumentsHoldTheToolkitsMenusAndViews)
{
    useBuiltAssets();
    TemporaryFolder folder;
    Files::write(folder.path + "tabs.ccbi", R"(<node sheets="common.plist">
        <CCScrollMenu tag="1"><ScaleMenuItemSprite tag="2" at="50 40" normal="ty_38.png" selected="ty_39.png"/></CCScrollMenu>
        <ScrollView tag="3" size="300 200"/></node>)");
    LogCapture log;
    Ref<Node> root = LayoutReader::read(folder.path + "tabs.ccbi").root;
    EXPECT_TRUE(log.lines.empty());
    auto* item = root->getChildByPath<ScaleMenuItemSprite>({ 1, 2 });
    ASSERT_TRUE(item && root->getChildByTag<CCScrollMenu>(1));
    EXPECT_TRUE(item->getNormalImage() && item->getSelectedImage());
    auto* view = root->getChildByTag<ScrollView>(3);
    ASSERT_TRUE(view);
    EXPECT_EQ(view->getViewSize(), (Size { 300, 200 }));
}
