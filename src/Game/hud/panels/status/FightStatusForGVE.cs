/// <summary>The panel for a team of up to three players against a boss.</summary>
public sealed class FightStatusForGVE() : TeamStatus<FightStatusForGVE>("Prefab/UI/ModuleItem/FightStatusForGVE")
{
    private static readonly string[] Others = ["Teamer1", "Teamer2"];

    private SceneObject? goTarget;

    private protected override void ShowPlayers(SceneObject panel, List<p_player> players)
    {
        Show(panel.Find("Self")!, players.Find(IsRole));
        // Zip ends with the shorter side: a single teammate leaves "Teamer2" untouched, and a
        // third one gets no slot.
        foreach (var (slot, player) in Others.Zip(players.Where(static player => !IsRole(player))))
            Show(panel.Find(slot)!, player);
        goTarget = panel.Find("Target")!;
        goTarget.Active = false;
        // Listens only now, since the handler relies on goTarget being set.
        Events.Listen<EntityBase>(CoreEvent.ENTITY_BORN, OnShowTargetStatus);
    }

    private void OnShowTargetStatus(EntityBase? target)
    {
        if (target is not { power: EntityPowerMask.Boss }) return;
        // FightBar deactivates this object, its parent, when its trail reaches zero, so the next
        // boss has to switch it on again here.
        goTarget!.Active = !target.IsDead;
        if (target.IsDead)
        {
            GameLogManager.Instance.Log(GameLogDefine.Default, "die");
            return;
        }
        goTarget.Find("txtName")!.Get<UiText>()!.Text = target.name ?? "";
        // GetOrAdd keeps one bar on the object, and Show resets its target, layers and trail for
        // each boss.
        goTarget.Find("item_Health")!.GetOrAdd<FightBar>().Show(target);
        var armor = goTarget.Find("item_Armor")!;
        ArmorBar.Init(target, armor, armor.Find("imgActive")!.Get<UiImage>()!, armor.Find("imgRestoring")!.Get<UiImage>()!,
            armor.Find("txtRestoringRate")!.Get<UiText>()!);
    }
}
