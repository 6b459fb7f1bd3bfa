/*
 * Offers one scene for each listed picture, named by the last part of its address, and builds it
 * only when its action runs. The build opens the sample game, loads the texture and shows it on a
 * canvas.
 */
namespace Tours.Scenes;

/// <summary>Atlases and painted pictures of the interface, as large as they fit.</summary>
internal static class PaintingScene
{
    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
        new[]
        {
            "sprites/skill", "sprites/fight", "sprites/item", "sprites/common", "sprites/head", "sprites/story",
            "textures/loading/pic_loading_1", "textures/loading/pic_loading_2", "textures/loading/pic_loading_3",
            "textures/hero/bg_hero_1", "textures/hero/bg_hero_2", "textures/pvploading/stone_lion",
        }.Select(static name => KeyValuePair.Create("picture-" + Path.GetFileName(name), () => Build(name)));

    private static void Build(string name)
    {
        SampleGame.Open();
        var picture = SampleGame.Load<Texture>("ui/" + name);
        var canvas = TestScenes.AddCanvas();
        var image = new SceneObject(name, canvas.Object).Add<UiRawImage>();
        image.Picture = picture;
        // The smaller ratio keeps the whole picture on the screen in its own shape: 640 by 180 on
        // a screen of 1280 by 720 gives min(2, 4) = 2, so 1280 by 360.
        var scale = Math.Min(Screen.Width / picture.Width, Screen.Height / picture.Height);
        image.Rect.Size = new Vector2(picture.Width, picture.Height) * scale;
    }
}
