/*
 * Opens alert boxes from a prefab package made for the test and answers them by button or by tap.
 * The callbacks write to the answers list, which shows whether and in which state they ran. Held
 * counts the references to the prefab, so a box that closes without releasing it is noticed.
 */
namespace Game.Tests;

public sealed class AlertTests : InterfaceTest
{
    private readonly PackageFolder package = new();
    private readonly List<string> answers = [];

    /// <summary>
    /// Must be in place before the first alert, which loads its prefab from this path.
    /// </summary>
    public AlertTests() => package.Add("prefab/ui/other/alertbox.bdlpack", MakeAlertBox());

    private static int Held => ResourceManager.Instance.GetAssetReferencedCount(AssetType.UIPrefab, "Prefab/UI/Other/AlertBox");

    public override void Dispose()
    {
        // The base is taken down first, while the package is still there.
        base.Dispose();
        package.Dispose();
    }

    [Fact]
    public void An_alert_closes_before_its_callback_runs()
    {
        // Declared before the call because the callback reads it to see whether its own box is
        // already gone.
        SceneObject? box = null;
        box = Alert.Show("离开？", AskAgain, null, okParam: 7).Object;
        Assert.Equal(("离开？", "确定", "取消"),
            (TextOf(box, "Msg"), TextOf(box, "BtnGrid/Btn_Ok/Text"), TextOf(box, "BtnGrid/Btn_Cancle/Text")));
        Assert.Equal((ViewTree.AlertUICanvas, 1), (box.Parent, Held));
        Click(box, "Btn_Ok");
        // 7 is the okParam, and True says that the box was destroyed before the callback ran.
        Assert.Equal(["7 True"], answers);

        var second = ViewTree.AlertUICanvas.Find("AlertBox")!;
        // The callback has opened a second box, yet the count is 1, so the first has released its
        // reference.
        Assert.Equal(1, Held);
        Click(second, "Btn_Cancle");
        // Cancel has no callback, so the number of answers stays at 1.
        Assert.Equal((true, 1), (second.IsDestroyed, answers.Count));
        Assert.True(Held <= 0);
        Assert.Empty(LoggedErrors);

        void AskAgain(object? param)
        {
            answers.Add($"{param} {box!.IsDestroyed}");
            Alert.Show("真的？", AskAgain, null, okStr: "是", cancelStr: "");
        }
    }

    [Fact]
    public void An_alert_with_one_button_may_lie_above_all_others()
    {
        var box = Alert.ShowSingleBtn("维护中", param => answers.Add($"{param}"), okParam: "好").Object;
        var above = Alert.ShowSysAlertSingle("网络异常", param => answers.Add($"{param is null}"), "重新登入").Object;
        Assert.Equal((false, false), (box.Find("BtnGrid/Btn_Cancle")!.Active, above.Find("BtnGrid/Btn_Cancle")!.Active));
        Assert.Equal((ViewTree.SysAlertCanvas, "重新登入"), (above.Parent, TextOf(above, "BtnGrid/Btn_Ok/Text")));
        // Both boxes have their button in the middle. The first tap reaches only the system alert
        // above, the second the box below it.
        Input.Tap(Middle);
        StepFrames(3);
        Assert.Equal(["True"], answers);
        Assert.True(above.IsDestroyed);
        Input.Tap(Middle);
        StepFrames(3);
        Assert.Equal(["True", "好"], answers);
    }

    private static string TextOf(SceneObject box, string path) => box.Find(path)!.Get<UiText>()!.Text;

    private static void Click(SceneObject box, string button)
    {
        box.Find("BtnGrid/" + button)!.Get<UiButton>()!.Click();
        StepFrames(1);
    }
}
