using com.game.uiBase;
using Engine;
using GameCore.LayerExt;

namespace Game.Tests.Shell;

public sealed class NoticeBoardTests : InterfaceTest
{
    private readonly PackageFolder package = new();

    public NoticeBoardTests()
    {
        GameLayer.Configure();
        package.AddUpdatePanel();
    }

    public override void Dispose()
    {
        base.Dispose();
        Layers.Reset();
        package.Dispose();
    }

    [Fact]
    public void InsideTheGameTheBoardLiesOverPanelsAndUnderQuestions()
    {
        AddImage(ViewTree.SecondUICanvas, "panel").Rect.Fill();
        Assert.Equal("panel", TouchedName());
        UpdateWorkPanel2.Open(true);
        Assert.Null(World.Find("UpdateWorkPanel2/Background"));
        StepFrames(2);
        Assert.True(UiEvents.FindAt(Middle)!.IsInside(UpdateWorkPanel2.Instance.Object));
        AddImage(ViewTree.AlertUICanvas, "question").Rect.Fill();
        Assert.Equal("question", TouchedName());
        UpdateWorkPanel2.Close();
    }
}
