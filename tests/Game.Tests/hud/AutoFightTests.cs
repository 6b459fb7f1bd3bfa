/*
 * Starts each test with auto-fight on: the constructor adds a hero with an AI and a lion as its
 * target, then clicks the button of auto-fight. The tests interrupt it by input, remove the hero
 * or flip the switch of a skill, let time pass, and ask `IsHang` or collect the skills that are
 * cast. What the server is told is read from the log, which is why logging is turned on before the
 * click. `Fight` and `LastReport` serve the tests about skills.
 */
using GameBase.LogExt;
using UIExtend;

namespace Game.Tests.Hud;

/// <summary>Auto-fight with the AI of the hero's class and the switches of the fight panel.</summary>
public sealed class AutoFightTests : Ai.AiTest
{
    private const int SwordWave = 1002;
    private const float RecoveryTime = 3;

    private readonly EntityRole hero;
    private readonly EntityBase lion;

    public AutoFightTests()
    {
        var connection = new SceneObject("Connection") { SurvivesSceneChange = true };
        connection.Add<NetAppLayer>();
        connection.Add<OtherModel>();
        // `LastReport` searches the log for messages to the server, so both switches must be on
        // before the first one is sent.
        GameLogManager.Instance.IsEnableLog = Util.EnableProto = true;
        hero = AddRole(new Vector3(0, 0, -8));
        (hero.entityData.combatRange, hero.entityData.leaveRange) = (1000000, 10000000);
        hero.AICtrl!.loadDataByID(10001);
        lion = AddMonster(Lion, new Vector3(0, 0, -5));
        // Skills look for targets once a frame, and have not seen the lion yet.
        StepFrames(1);
        // The button works as a toggle: this click turns auto-fight on, and a second one in a test
        // turns it off.
        Buttons.Find("Auto/btnAuto")!.Get<UIEventHandlerBase>()!.OnPointerClick(new PointerEvent());
    }

    private static SceneObject Buttons => FightMainUI.Instance.sceneObject!.Find("SkillButtons")!;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Input_of_the_player_interrupts_auto_fight_for_three_seconds(bool byStick)
    {
        Assert.True(hero.IsHang());
        if (byStick) Input.Press(Key.S);
        else Buttons.Find("btnSkill1")!.Get<UiButton>()!.Click();
        StepFrames(2);
        Assert.False(hero.IsHang());
        Input.Release(Key.S);
        // The two waits enclose the limit: still interrupted after 2.8 seconds, running again
        // after 3.2.
        StepSeconds(RecoveryTime - 0.2f);
        Assert.False(hero.IsHang());
        StepSeconds(0.4f);
        Assert.True(hero.IsHang());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_hero_that_is_removed_and_revived_fights_alone_only_if_auto_fight_is_on(bool isOn)
    {
        StepSeconds(1);
        if (!isOn) Buttons.Find("Auto/btnAuto")!.Get<UIEventHandlerBase>()!.OnPointerClick(new PointerEvent());
        Field.RemoveEntity(hero);
        Field.AddEntity(hero.entityData);
        // The row that expects no auto-fight waits far longer, since a late start would go
        // unnoticed after one second.
        StepSeconds(isOn ? 1 : 51);
        Assert.Equal(isOn, hero.IsHang());
    }

    [Fact]
    public void A_fight_may_end_when_the_player_stops_the_hero_on_his_way()
    {
        StepSeconds(1);
        Buttons.Find("Auto/btnAuto")!.Get<UIEventHandlerBase>()!.OnPointerClick(new PointerEvent());
        Assert.True(hero.PathTo(new Vector3(8, 0, -8), null, ignoreFollow: false));
        EventCallback<string, object?, object?, object?> end = (name, _, _, _) =>
        {
            // Closes the panel from within the event, while the frame that handles the key is
            // still being worked through. The code that runs after the event must cope with a
            // panel that is gone.
            if (name == CoreEvent.ENTITY_ROLE_END_PATH) FightUIManager.Destroy();
        };
        CoreDispatcher.AddEventListener(CoreDispatcher.DispatchToLuaEvent, end);
        Input.Press(Key.S);
        StepFrames(2);
        CoreDispatcher.RemoveEventListener(CoreDispatcher.DispatchToLuaEvent, end);
        // Nothing else in the test closes the panel, so this also proves that the event came.
        Assert.Null(FightMainUI.Instance.sceneObject);
        AssertNoErrors();
    }

    [Fact]
    public void Auto_fight_leaves_out_skills_that_are_switched_off_and_the_server_is_told()
    {
        HashSet<int> used = [];
        EventCallback<int> note = skill => used.Add(skill);
        CoreDispatcher.AddEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, note);
        var allowed = Buttons.Find("Auto/Hang_1/HangUse")!.Get<UiToggle>()!;
        Assert.True(allowed is { IsOn: true, Object.ActiveInScene: true });
        allowed.IsOn = false;
        // The report lists the skills that are switched off, so 1002 appears in it now and is gone
        // once the switch is on again.
        Assert.Contains($"{SwordWave}", LastReport());
        Fight(15);
        Assert.Equal([1001], used);
        allowed.IsOn = true;
        Assert.DoesNotContain($"{SwordWave}", LastReport());
        Fight(15);
        Assert.Contains(SwordWave, used);
        CoreDispatcher.RemoveEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, note);
    }

    [Fact]
    public void A_skill_that_is_switched_off_and_on_before_the_server_answers_stays_on()
    {
        var allowed = Buttons.Find("Auto/Hang_1/HangUse")!.Get<UiToggle>()!;
        allowed.IsOn = false;
        allowed.IsOn = true;
        // The first answer is for the button of auto-fight itself.
        foreach (var off in (int[][])[[], [SwordWave], []])
            NetAppLayer.Instance.Dispatch([new m_fight_hang_up_toc { if_open = 1, skills = off }]);
        // The answers come in the order of the reports. The second still names 1002 and is out of
        // date by then; the last, empty one must prevail.
        Assert.True(FightMainUI.Instance.CanUseSkillInHang(SwordWave));
    }

    [Fact]
    public void Auto_fight_uses_a_skill_that_replaces_another_after_each_cooldown()
    {
        const int dart = 1003;
        var casts = 0;
        EventCallback<int> count = skill => casts += skill == dart ? 1 : 0;
        CoreDispatcher.AddEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
        hero.ChangeSkillMap(SwordWave, dart, 0);
        Fight(20);
        // A single cast would mean that the dart never became ready again after its first
        // cooldown.
        Assert.Equal(3, casts);
        CoreDispatcher.RemoveEventListener(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, count);
    }

    private void Fight(int seconds)
    {
        for (var i = 0; i < seconds; i++)
        {
            // Full HP before each round keeps the lion alive, so that the hero doesn't run out of
            // targets.
            lion.SetCurrHpValue(lion.MaxHp);
            Think(10);
        }
    }

    /// <summary>
    /// Cuts the line off before the name of the message, so that digits in front of it can't pass
    /// for the id of a skill. `Last` throws if no report was logged.
    /// </summary>
    private string LastReport()
    {
        const string name = "m_fight_hang_up_tos";
        var text = Logged.Last(static line => line.Text.Contains(name)).Text;
        return text[text.IndexOf(name, StringComparison.Ordinal)..];
    }
}
