namespace Tours.Scenes;

/// <summary>The interface on a machine that takes a tenth of a second to draw it. The button "Send" counts its clicks.</summary>
internal static class SlowScene
{
    public static void Build()
    {
        InterfaceScene.Build();
        var button = World.Find("Send")!;
        var (label, clicks) = (button.GetAllBelow<UiText>()[0], 0);
        button.Get<UiButton>()!.Clicked = () => label.Text = $"{++clicks}";
        Camera.Main!.Object.Add<Brake>();
    }

    private sealed class Brake : Component, IImageEffect
    {
        public void Apply(RenderTexture source, RenderTexture target)
        {
            Thread.Sleep(100);
            target.Fill(source);
        }
    }
}
