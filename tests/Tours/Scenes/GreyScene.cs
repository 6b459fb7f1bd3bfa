/*
 * Shows two identical shop shelves in the game's interface and greys out the second, so that both
 * looks can be compared in one picture. Build opens the game, adds the icon configuration and
 * initialises the view tree before it places anything, because the backdrop and shelves hang on
 * the tree's main canvas.
 */
namespace Tours.Scenes;

/// <summary>The same goods twice: on sale, and greyed out.</summary>
internal static class GreyScene
{
    private static readonly string[] Goods = ["item_101", "item_201", "item_1", "head_1"];

    public static void Build()
    {
        SampleGame.Open();
        ConfigManager.Instance.AddConfigText("Icon", SampleGame.Load<BytesAsset>("config/config_icon"));
        ViewTree.Init(PanelScene.Copy("ModulePanel/UIRootCanvas"));
        var back = InterfaceScene.Place(ViewTree.MainUICanvas, "Back", 0, 0, Screen.Width, Screen.Height).Add<UiRawImage>();
        TextureManager.Instance.SetTexture(back, "UI/Textures/Loading/pic_loading_1");
        AddShelf("Open", "青石杂货", 100);
        // Greying comes after AddShelf has returned, when the shelf already has its icons, button
        // and texts.
        SpriteManager.Instance.SetItemGray(AddShelf("Closed", "明日再来", 700), true);
    }

    private static SceneObject AddShelf(string name, string title, float x)
    {
        var shelf = InterfaceScene.AddPanel(ViewTree.MainUICanvas, name, x, 180, 534, 360);
        InterfaceScene.AddText(shelf, "Title", title, 40, 280, 454, 56, 48).Color = TestScenes.Gold;
        for (var i = 0; i < Goods.Length; i++)
        {
            // Icons are 96 wide with gaps of 24, so the fourth covers 400 to 496 of the shelf's
            // 534. The goods' name serves as both object name and sprite name.
            var image = InterfaceScene.Place(shelf, Goods[i], 40 + i * 120, 130, 96, 96).Add<UiImage>();
            SpriteManager.Instance.SetImage1(image, Goods[i]);
        }
        var button = InterfaceScene.AddBox(shelf, "Buy", 40, 32, 454, 64, Color.White);
        SpriteManager.Instance.SetImage1(button, "button_jade");
        InterfaceScene.AddText(button.Object, "Label", "买下", 0, 0, 454, 64, 32).Alignment = Alignment.Centre;
        return shelf;
    }
}
