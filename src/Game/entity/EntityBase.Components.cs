using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace MORV.EntityExt;

/// <summary>The components by name. All except birth and death may be missing, so test for null before a call.</summary>
public partial class EntityBase
{
    [NotForScripts] public TimeCtrl? TimeCtrl => Slot<TimeCtrl>(0);
    [NotForScripts] public FightDataCtrl? FightDataCtrl => Slot<FightDataCtrl>(1);
    [NotForScripts] public AnimatorCtrl? AnimatorCtrl => Slot<AnimatorCtrl>(2);
    [NotForScripts] public AvatarCtrl? AvatarCtrl => Slot<AvatarCtrl>(3);
    [NotForScripts] public BuffCtrl? BuffCtrl => Slot<BuffCtrl>(4);
    [NotForScripts] public MoveCtrl? MoveCtrl => Slot<MoveCtrl>(5);
    [NotForScripts] public PathCtrl? PathCtrl => Slot<PathCtrl>(6);
    [NotForScripts] public PatrolCtrl? PatrolCtrl => Slot<PatrolCtrl>(7);
    [NotForScripts] public RotateCtrl? RotateCtrl => Slot<RotateCtrl>(8);
    [NotForScripts] public SkillCtrl? SkillCtrl => Slot<SkillCtrl>(9);
    [NotForScripts] public SummonCtrl? SummonCtrl => Slot<SummonCtrl>(10);
    [NotForScripts] public BornCtrl BornCtrl => Slot<BornCtrl>(11)!;
    [NotForScripts] public DeathCtrl DeathCtrl => Slot<DeathCtrl>(12)!;
    [NotForScripts] public HudCtrl? HudCtrl => Slot<HudCtrl>(13);
    [NotForScripts] public BoxCtrl? BoxCtrl => Slot<BoxCtrl>(14);
    [NotForScripts] public HangCtrl? HangCtrl => Slot<HangCtrl>(15);
    [NotForScripts] public MotionSyncCtrl? MotionSyncCtrl => Slot<MotionSyncCtrl>(16);
    [NotForScripts] public MonsterGuideCtrl? MonsterGuideCtrl => Slot<MonsterGuideCtrl>(17);
    [NotForScripts] public RunDustCtrl? RunDustCtrl => Slot<RunDustCtrl>(18);
    [NotForScripts] public EntityStateShowCtrl? EntityStateShowCtrl => Slot<EntityStateShowCtrl>(19);
    [NotForScripts] public AICtrl? AICtrl => Slot<AICtrl>(20);
    [NotForScripts] public ShadowCtrl? ShadowCtrl => Slot<ShadowCtrl>(21);
    [NotForScripts] public LeisureCtrl? LeisureCtrl => Slot<LeisureCtrl>(22);
    [NotForScripts] public FootmarkCtrl? FootmarkCtrl => Slot<FootmarkCtrl>(23);

    /// <summary>
    /// The number is the place of the class in the list of <see cref="EntityKinds"/>, so players' builds don't check the cast.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private T? Slot<T>(int slot) where T : EntityCtrlBase
    {
        Debug.Assert(_Ctrls[slot] is null or T);
        return Unsafe.As<T?>(_Ctrls[slot]);
    }

    /// <summary>Adds a component that entities of this kind don't have by default.</summary>
    protected T AddCtrl<T>() where T : EntityCtrlBase, new()
    {
        var ctrl = new T();
        _Ctrls[EntityKinds.SlotOf(typeof(T))] = ctrl;
        ctrl.OnInitialize(this);
        return ctrl;
    }
}
