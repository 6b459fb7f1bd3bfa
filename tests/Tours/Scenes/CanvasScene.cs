namespace Tours.Scenes;

/// <summary>
/// A card on every layer of the interface, each over a part of the one below, and a question among them. The second layer's mask
/// darkens what lies under its card.
/// </summary>
internal static class CanvasScene
{
    public static void Build()
    {
        PanelScene.OpenRoot();
        // The highest first: only the layer decides what lies over what.
        (string, SceneObject)[] layers =
        [
            ("系统提示", ViewTree.SysAlertCanvas), ("载入", ViewTree.LoadingMaskCanvas), ("飘字", ViewTree.QuickTipsCanvas!),
            ("询问", ViewTree.AlertUICanvas), ("三级面板", ViewTree.ThirdUICanvas), ("二级面板", ViewTree.SecondUICanvas),
            ("一级面板", ViewTree.FirstUICanvas), ("主界面", ViewTree.MainUICanvas),
        ];
        for (var i = 0; i < layers.Length; i++) AddCard(layers[i].Item2, layers[i].Item1, 994 - i * 138, 16 + i * 66);
        ViewTree.ShowSecondUIMask(true);
        Alert.Show("要离开青石镇吗？", static _ => { }, null);
    }

    private static void AddCard(SceneObject layer, string name, float x, float y)
    {
        var card = InterfaceScene.AddPanel(layer, name, x, y, 308, 112);
        InterfaceScene.AddText(card, "Name", name, 24, 56, 260, 40, 32).Color = TestScenes.Gold;
        InterfaceScene.AddText(card, "Order", $"{layer.Get<Canvas>()!.SortingOrder}", 24, 16, 260, 40, 24);
        EngineUtils.SetLayerRecursively(card, layer.Layer);
    }
}
