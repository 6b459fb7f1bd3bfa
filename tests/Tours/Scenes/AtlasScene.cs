/*
 * Offers one scene for each of five atlas pictures. Running a scene opens the sample game first,
 * then loads the picture and stretches an image on a fresh canvas to show it.
 */
namespace Tours.Scenes;

/// <summary>An atlas of the interface as a whole, on the colour of panels.</summary>
internal static class AtlasScene
{
    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
        new[] { "skill", "fight", "item", "common", "head" }.Select(static name => KeyValuePair.Create("atlas-" + name, () => Build(name)));

    private static void Build(string name)
    {
        SampleGame.Open();
        var picture = SampleGame.Load<Texture>("ui/sprites/" + name);
        var canvas = TestScenes.AddCanvas();
        var image = new SceneObject(name, canvas.Object).Add<UiRawImage>();
        image.Picture = picture;
        // One factor for both sides keeps the picture's proportions.
        var scale = Math.Min(Screen.Width / picture.Width, Screen.Height / picture.Height);
        image.Rect.Size = new Vector2(picture.Width, picture.Height) * scale;
    }
}
