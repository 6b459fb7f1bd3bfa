/*
 * Changes the buffs whose `State` equals argument 0, both those present at activation and those
 * attached later. `strengthened` remembers the data of each changed buff, so that none is changed
 * twice and only those are changed back at the end.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Strengthens and lengthens its bearer's buffs of one kind; a harmful one weakens and shortens them.</summary>
[BuffKind(BuffTypeEnum.BuffIntensify)]
public sealed class BufferIntensifyBuff : LocalBuff
{
    private readonly List<BuffData> strengthened = [];
    private int[] _IntensifyParam = [];

    protected override int LeastArgs => 3;

    protected override void OnActive()
    {
        _IntensifyParam = GetArgsList(3);
        foreach (var buff in Targets()) Strengthen(buff);
        Ctrl.AttachBuffer += Strengthen;
    }

    protected override void OnDeActive()
    {
        Ctrl.AttachBuffer -= Strengthen;
        // The buffs are looked up afresh, so those that have left the bearer since are passed
        // over.
        foreach (var buff in Targets())
            if (strengthened.Contains(buff.RawData)) Change(buff, IsBenefit ? -1 : 1);
        strengthened.Clear();
    }

    private List<BuffBase> Targets()
    {
        List<BuffBase>? buffs = null;
        Ctrl.GetBuffers(ref buffs, GetArgs(0));
        return buffs ?? [];
    }

    private void Strengthen(BuffBase buff)
    {
        // `AttachBuffer` may report a buff of another kind, so the kind is checked here too.
        if (buff.State != GetArgs(0) || buff == this || strengthened.Contains(buff.RawData)) return;
        strengthened.Add(buff.RawData);
        Change(buff, IsBenefit ? 1 : -1);
    }

    private void Change(BuffBase buff, int sign)
    {
        // The sign turns both the duration and the strength. A harmful buff begins with -1, so it
        // calls `UnIntensify` first and `Intensify` when it ends.
        buff.MakeupDuration(sign * GetArgs(1), sign * GetArgs(2));
        if (buff is not IIntensify able) return;
        if (sign > 0) able.Intensify(_IntensifyParam);
        else able.UnIntensify(_IntensifyParam);
    }
}
