using System.Numerics;
using Engine;
using MORV.EntityExt;
using MORV.SceneExt;

namespace Client;

/// <summary>
/// Plays by itself in runs without a display: skips the film, waits for the update, logs in, presses the town's button for the
/// next task, uses auto-fight, and walks between the towns after a victory.
/// </summary>
internal sealed class Visitor : Component
{
    /// <summary>Seconds between two presses, long enough for a picture of each place.</summary>
    private const float Pause = 1.5f;

    /// <summary>Steps in a town before it travels to the other one.</summary>
    private const int Stay = 12;

    /// <summary>The names of the two towns in the list of places.</summary>
    private const string Home = "青石镇", Pier = "渡口";

    private const int HomeMap = 1001;

    private static readonly Vector2[] Ways = [new(0.3f, 0.5f), new(0.45f, 0.25f), new(0.7f, 0.4f), new(0.55f, 0.7f)];

    /// <summary>The account to log in with. Each run needs its own, since a second login ends the first.</summary>
    public string Account { get; set; } = "";

    protected override void OnStart() => StartRoutine(Play());

    private IEnumerator<Wait> Play()
    {
        // Pressed once, since the game stores the choice.
        var isAutoFightOn = false;
        for (var step = 0; ; step++)
        {
            yield return Wait.RealSeconds(Pause);
            if (World.Find("Update/Main") is { } update) Press(update);
            else if (World.Find("ResultPanel/Box/BtnLeave") is { } leave) Press(leave);
            else if (World.Find("TalkPanel/Answers") is { } answers && FirstShown(answers) is { } answer) Press(answer);
            else if (World.Find("UIFight/SkillButtons/Auto/btnAuto") is { } auto)
            {
                if (!isAutoFightOn) Press(auto);
                isAutoFightOn = true;
            }
            else if (World.Find("BagPanel/Window/Card/BtnWear") is { } wear) Press(wear);
            else if (World.Find("BagPanel/Window/BtnClose") is { } close) Press(close);
            else if (World.Find("RolePanel/Window") is { } traits)
            {
                // The task to spend points ends only once some are kept.
                Press(traits.Find("Traits/Trait1/Image1/Plus")!);
                yield return Wait.RealSeconds(Pause);
                Press(traits.Find("BtnKeep")!);
                yield return Wait.RealSeconds(Pause);
                Press(traits.Find("BtnClose")!);
            }
            else if (World.Find("PlacesPanel/Window/Places/Content") is { } places) Press(FindPlace(places));
            else if (World.Find("MainPanel/BtnNext") is { } next) Press(next);
            else if (World.Find("MainPanel/Buttons/BtnPlaces") is { } travel)
            {
                // A tap would end the hero's walk.
                if (EntityManager.Instance.EntityRole is { isPathing: true }) continue;
                if (step % Stay == 0) Press(travel);
                else Input.Tap(Screen.Size * Ways[step % Ways.Length]);
            }
            else if (World.Find("HeroPanel/InputName")?.Get<UiInputField>() is { Text: "" } name) name.Text = Account;
            else if (World.Find("HeroPanel/BtnEnter") is { } begin) Press(begin);
            else if (World.Find("LoginPanel/InputAccount")?.Get<UiInputField>() is { Text: "" } account) account.Text = Account;
            else if (World.Find("LoginPanel/BtnEnter") is { } enter) Press(enter);
        }
    }

    private static SceneObject FindPlace(SceneObject places)
    {
        var wanted = ScenesManager.Instance.GetCurrentSceneID() == HomeMap ? Pier : Home;
        foreach (var place in places.Children)
            if (place.Active && place.Find("TxtName")?.Get<UiText>()?.Text == wanted) return place;
        throw new InvalidOperationException($"There is no place called {wanted}.");
    }

    private static SceneObject? FirstShown(SceneObject list)
    {
        foreach (var item in list.Children)
            if (item.Active) return item;
        return null;
    }

    internal static void Press(SceneObject button)
    {
        var centre = button.PointToWorld(new Vector3(button.Rect!.Centre, 0));
        Input.Tap(new Vector2(centre.X, centre.Y));
    }
}
