/*
 * Maps the runtime type of an entity to the components it is built from and to its trait flags.
 * `EntityBase.InitCtrls` runs each factory from `ComponentsOf`, stores the result at the index
 * from `SlotOf` and then initializes it. Two orders therefore exist: the lists here give the order
 * of creation and `OnInitialize`, while `Slots` gives that of resets, updates and disposal. For
 * `EntityBreak`, birth, death, shadow and avatar are created in that order, but the avatar in slot
 * 3 is updated before the birth in slot 11.
 */
namespace MORV.EntityExt;

/// <summary>
/// The components of each kind of entity, and what can be done to it. All kinds have birth, death and a shadow.
/// </summary>
internal static class EntityKinds
{
    /// <summary>The order in which components are reset, updated and disposed.</summary>
    private static readonly Type[] Slots =
    [
        typeof(TimeCtrl), typeof(FightDataCtrl), typeof(AnimatorCtrl), typeof(AvatarCtrl), typeof(BuffCtrl), typeof(MoveCtrl),
        typeof(PathCtrl), typeof(PatrolCtrl), typeof(RotateCtrl), typeof(SkillCtrl), typeof(SummonCtrl), typeof(BornCtrl),
        typeof(DeathCtrl), typeof(HudCtrl), typeof(BoxCtrl), typeof(HangCtrl), typeof(MotionSyncCtrl), typeof(MonsterGuideCtrl),
        typeof(RunDustCtrl), typeof(EntityStateShowCtrl), typeof(AICtrl), typeof(ShadowCtrl), typeof(LeisureCtrl),
        typeof(FootmarkCtrl),
    ];

    /// <summary>
    /// These come before the kind's own components, so they are initialized while the slots of the
    /// others are still null. A kind that listed one of them again would create a second object,
    /// which would take over the slot of the first.
    /// </summary>
    private static readonly Func<EntityCtrlBase>[] CommonComponents =
        [static () => new BornCtrl(), static () => new DeathCtrl(), static () => new ShadowCtrl()];

    /// <summary>
    /// Filled through the indexer, so a second entry for the same type would silently replace the
    /// first. A component type may occur only once in a kind and needs a place in `Slots`.
    /// Reordering a kind's list changes the order of initialization, not that of updates.
    /// </summary>
    private static readonly Dictionary<Type, Kind> Kinds = new()
    {
        [typeof(EntityRole)] = new(EntityTraits.Fighter,
            New<TimeCtrl>(), New<FightDataCtrl>(), New<AICtrl>(), New<AnimatorCtrl>(), New<AvatarCtrl>(), New<BuffCtrl>(),
            New<PathCtrl>(), New<MoveCtrl>(), New<RotateCtrl>(), New<SkillCtrl>(), New<SummonCtrl>(), New<HudCtrl>(),
            New<BoxCtrl>(), New<HangCtrl>(), New<MotionSyncCtrl>(), New<RunDustCtrl>(), New<MonsterGuideCtrl>(),
            New<EntityStateShowCtrl>(), New<LeisureCtrl>(), New<FootmarkCtrl>()),
        [typeof(EntityPlayer)] = new(EntityTraits.Fighter,
            New<AICtrl>(), New<AnimatorCtrl>(), New<AvatarCtrl>(), New<BuffCtrl>(), New<PathCtrl>(), New<MoveCtrl>(),
            New<RotateCtrl>(), New<SkillCtrl>(), New<SummonCtrl>(), New<HudCtrl>(), New<BoxCtrl>(), New<MotionSyncCtrl>(),
            New<RunDustCtrl>(), New<EntityStateShowCtrl>(), New<LeisureCtrl>()),
        [typeof(EntityMirrorPlayer)] = new(EntityTraits.Fighter,
            New<AICtrl>(), New<AnimatorCtrl>(), New<AvatarCtrl>(), New<BuffCtrl>(), New<PathCtrl>(), New<MoveCtrl>(),
            New<RotateCtrl>(), New<SkillCtrl>(), New<SummonCtrl>(), New<HudCtrl>(), New<MotionSyncCtrl>(), New<RunDustCtrl>(),
            New<EntityStateShowCtrl>()),
        [typeof(EntityRobot)] = new(EntityTraits.Fighter & ~EntityTraits.HitWhenDead,
            New<TimeCtrl>(), New<FightDataCtrl>(), New<AICtrl>(), New<AnimatorCtrl>(), New<AvatarCtrl>(), New<BuffCtrl>(),
            New<PathCtrl>(), New<MoveCtrl>(), New<RotateCtrl>(), New<SkillCtrl>(), New<SummonCtrl>(), New<HudCtrl>(),
            New<BoxCtrl>(), New<RunDustCtrl>(), New<EntityStateShowCtrl>()),
        [typeof(EntityDragonRobot)] = new(EntityTraits.None,
            New<AICtrl>(), New<AvatarCtrl>(), New<PathCtrl>(), New<HudCtrl>()),
        [typeof(EntityPet)] = new(EntityTraits.None,
            New<FightDataCtrl>(), New<AICtrl>(), New<AnimatorCtrl>(), New<AvatarCtrl>(), New<BuffCtrl>(), New<MoveCtrl>(),
            New<RotateCtrl>(), New<SkillCtrl>(), New<MotionSyncCtrl>(), New<HudCtrl>()),
        [typeof(EntityPetFollow)] = new(EntityTraits.None,
            New<AnimatorCtrl>(), New<AvatarCtrl>(), New<RotateCtrl>(), New<HudCtrl>(), New<PathCtrl>(), New<MoveCtrl>()),
        [typeof(EntityMonster)] = new(EntityTraits.Fighter,
            New<TimeCtrl>(), New<FightDataCtrl>(), New<AICtrl>(), New<AnimatorCtrl>(), New<AvatarCtrl>(), New<BuffCtrl>(),
            New<PathCtrl>(), New<MoveCtrl>(), New<RotateCtrl>(), New<SkillCtrl>(), New<SummonCtrl>(), New<HudCtrl>(),
            New<MotionSyncCtrl>()),
        [typeof(EntityNPC)] = new(EntityTraits.None,
            New<AnimatorCtrl>(), New<AvatarCtrl>(), New<HudCtrl>(), New<BoxCtrl>(), New<RotateCtrl>(), New<EntityStateShowCtrl>(),
            New<PathCtrl>()),
        [typeof(EntitySceneBuff)] = new(EntityTraits.None, New<BoxCtrl>()),
        [typeof(EntityBuff)] = new(EntityTraits.None, New<BoxCtrl>()),
        [typeof(EntityDrop)] = new(EntityTraits.None, New<AvatarCtrl>(), New<HudCtrl>(), New<MoveCtrl>()),
        [typeof(EntityPortal)] = new(EntityTraits.None, New<BoxCtrl>(), New<AvatarCtrl>(), New<HudCtrl>()),
        [typeof(EntityTrigger)] = new(EntityTraits.None, New<BoxCtrl>()),
        [typeof(EntityTaskTrigger)] = new(EntityTraits.None, New<BoxCtrl>()),
        [typeof(EntityBillboard)] = new(EntityTraits.None,
            New<AnimatorCtrl>(), New<AvatarCtrl>(), New<HudCtrl>(), New<BoxCtrl>(), New<EntityStateShowCtrl>()),
        [typeof(EntityBuild)] = new(EntityTraits.None, New<AvatarCtrl>()),
        [typeof(EntityCollect)] = new(EntityTraits.None, New<AvatarCtrl>(), New<HudCtrl>(), New<BoxCtrl>()),
        [typeof(EntityStoryRole)] = new(EntityTraits.None, New<AvatarCtrl>(), New<AnimatorCtrl>()),
        [typeof(EntityUIModel)] = new(EntityTraits.None, New<AnimatorCtrl>(), New<AvatarCtrl>()),
        [typeof(EntitySkillShow)] = new(EntityTraits.Fighter & ~EntityTraits.HitWhenDead,
            New<AnimatorCtrl>(), New<AvatarCtrl>(), New<SkillCtrl>()),
        [typeof(EntityBreak)] = new(EntityTraits.Attacked, New<AvatarCtrl>()),
        [typeof(EntityTrap)] = new(EntityTraits.Found, New<SkillCtrl>(), New<AICtrl>()),
    };

    /// <summary>
    /// Stands in for types without an entry: no traits, and no components but the common three.
    /// </summary>
    private static readonly Kind Plain = new(EntityTraits.None);

    public static int SlotCount => Slots.Length;

    /// <summary>
    /// Gives -1 for a type that is not in `Slots`, on which the array access in `InitCtrls` throws.
    /// The match is exact, so a subclass of a listed component is not found.
    /// </summary>
    public static int SlotOf(Type ctrl) => Array.IndexOf(Slots, ctrl);

    /// <summary>
    /// Yields factories, not components: nothing is created until the caller invokes them, which
    /// gives each entity its own set.
    /// </summary>
    public static IEnumerable<Func<EntityCtrlBase>> ComponentsOf(Type entity) => CommonComponents.Concat(Of(entity).Components);

    public static EntityTraits TraitsOf(Type entity) => Of(entity).Traits;

    /// <summary>
    /// Looks up the exact type only: a class derived from a listed entity gets `Plain`, not the
    /// entry of its base.
    /// </summary>
    private static Kind Of(Type entity) => Kinds.GetValueOrDefault(entity) ?? Plain;

    /// <summary>
    /// Each call of the returned delegate makes a new object, since a component holds a reference
    /// to its one entity and cannot be shared.
    /// </summary>
    private static Func<EntityCtrlBase> New<T>() where T : EntityCtrlBase, new() => static () => new T();

    /// <summary>
    /// A class, so that a missing entry is null and `Of` can fall back to `Plain`.
    /// </summary>
    private sealed record Kind(EntityTraits Traits, params Func<EntityCtrlBase>[] Components);
}

/// <summary>What can be done to entities of a kind.</summary>
[Flags]
internal enum EntityTraits
{
    None = 0,
    Found = 1,
    Attacked = 2,
    Drained = 4,
    Buffed = 8,

    /// <summary>Hits after death, while the corpse accepts them.</summary>
    HitWhenDead = 16,
    /// <summary>
    /// All five bits, 31. `Fighter &amp; ~HitWhenDead`, as robots have it, leaves the other four,
    /// 15.
    /// </summary>
    Fighter = Found | Attacked | Drained | Buffed | HitWhenDead,
}
