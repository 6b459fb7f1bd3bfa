namespace MORV.EntityExt.Buffers;

/// <summary>Holds its bearer in a state while enabled. The server's buffs do so on this client too.</summary>
[BuffKind(BuffTypeEnum.SuperArmor, BuffTypeEnum.Invincible, BuffTypeEnum.Bind, BuffTypeEnum.Silence,
    BuffTypeEnum.Disarm, BuffTypeEnum.Petrify, BuffTypeEnum.Hypnosis)]
public class StateBuff : BuffBase
{
    /// <summary>Whether no other buff holds the state.</summary>
    protected bool IsOnlyOne => ControlState.Of(State).Counter(Fighter) == 1;

    protected override void OnActive()
    {
        var state = ControlState.Of(State);
        if (Raise(state.Counter) != 1) return;
        if (state.StopsMoving)
        {
            Entity.StopMove();
            Entity.StopPath();
        }
        if (state.Text != FIGHT_HUD_TYPE.NONE) VisionProcesser.PopHpDam(AttackGId, Entity, 0, state.Text, BaseConf);
    }
}
