/*
 * Keeps, for each entity, a list of links to the entities that take its damage, with at most one
 * link applied at a time. Add and Remove change the list and let Apply choose again; the chosen
 * link writes its target and ratio into the entity's Charactor. A link that shares HP also joins
 * the entity to the receiver's member list. That one list object is referenced by the whole group,
 * so a change through one member is seen by the others.
 */
namespace MORV.EntityExt;

/// <summary>
/// The entity that takes the damage of another one. Of several such buffs the strongest applies; when it
/// ends, the next strongest does.
/// </summary>
public static class TransferDamageHelper
{
    /// <summary>
    /// A list in here is never empty: Remove drops the entry with its last link, and Apply relies
    /// on that when it reads the first one.
    /// </summary>
    private static readonly Dictionary<EntityBase, List<TransferInfo>> GlobalDict = [];
    private static readonly bool resets = GameReset.Join(static () => GlobalDict.Clear());

    /// <param name="transfer">The entity that takes the damage of <paramref name="entity"/>, or shares HP with it.</param>
    /// <param name="conf">Its arguments are the ratio, the priority, and whether HP may be shared.</param>
    public static void Add(EntityBase entity, long transfer, ConfigSerDataSkillBuff conf)
    {
        if (!GlobalDict.TryGetValue(entity, out var links)) GlobalDict[entity] = links = [];
        // Decided once, when the link is added: the third argument must not be 0, and the receiver
        // must be found with a positive LifeShare. The link keeps this answer so that Deactive
        // undoes what Active did.
        var sharesLife = conf.Args is [_, _, not 0, ..]
            && EntityManager.Instance.GetUpdateEntity(transfer) is { } receiver && SharesLife(receiver);
        links.Add(new TransferInfo(transfer, conf, sharesLife));
        Apply(entity, links);
    }

    public static void Remove(EntityBase entity, long transfer, ConfigSerDataSkillBuff conf)
    {
        if (!GlobalDict.TryGetValue(entity, out var links)) return;
        var place = links.FindIndex(link => link.Transfer == transfer && link.Conf == conf);
        if (place < 0) return;
        // Clears the entity's fields before the next link is chosen. For a link that wasn't
        // applied this does nothing, and Apply then finds the strongest one still in force.
        links[place].Deactive(entity);
        links.RemoveAt(place);
        if (links.Count == 0) GlobalDict.Remove(entity);
        else Apply(entity, links);
    }

    /// <summary>Of equally strong buffs the older one stays.</summary>
    private static void Apply(EntityBase entity, List<TransferInfo> links)
    {
        var strongest = links[0];
        foreach (var link in links)
            if (link.CompareTo(strongest) > 0) strongest = link;
        if (strongest.IsApplied) return;
        // Must come before Active, because Deactive writes zeros into the same fields that Active
        // fills.
        foreach (var link in links) link.Deactive(entity);
        strongest.Active(entity);
    }

    private static bool SharesLife(EntityBase entity) => entity.GetAttrValue(FightAttrId.LifeShare) > 0;

    private sealed class TransferInfo(long transfer, ConfigSerDataSkillBuff conf, bool toLifeShare) : IComparable<TransferInfo>
    {
        private object? LifeShareEffect;
        private object? LifeShareEffectByTransfer;

        public long Transfer => transfer;

        public ConfigSerDataSkillBuff Conf => conf;

        public bool IsApplied { get; private set; }

        private int Effect => conf.Args is [var ratio, ..] ? ratio : 0;

        private int Priority => conf.Args is [_, var priority, ..] ? priority : 0;

        /// <summary>
        /// Priority decides first, and the ratio only between equals: priority 2 with ratio 30
        /// beats priority 1 with ratio 80.
        /// </summary>
        public int CompareTo(TransferInfo? other) => (Priority, Effect).CompareTo((other!.Priority, other.Effect));

        public void Active(EntityBase entity)
        {
            IsApplied = true;
            if (!FightHelper.CheckFightAttrEntity(entity)) return;
            SetTransfer(entity, transfer, Effect, toLifeShare);
            if (!toLifeShare || EntityManager.Instance.GetUpdateEntity(transfer) is not { } receiver) return;
            var members = receiver.Charactor.mLifeShareMembers ??= [];
            // The receiver is the first member of its own group. With gid 5 as receiver and 7 as
            // entity, the list becomes [5], then [5, 7].
            if (members.Count == 0) members.Add(receiver.gid);
            // A lone receiver is pointed at itself. The count may also be 1 because an earlier
            // group shrank to its receiver, whose fields Leave has reset.
            if (members.Count == 1)
                (receiver.Charactor.mTransfer, receiver.Charactor.mTransferToLifeShare) = (receiver.gid, true);
            if (receiver != entity)
            {
                members.Add(entity.gid);
                entity.Charactor.mLifeShareMembers = members;
                // The group is registered once, when it reaches two members; a third only joins
                // the shared list.
                if (members.Count == 2) LifeShareEffectManager.Instance.Add(members);
            }
            if (!SharesLife(receiver)) return;
            LifeShareEffect = LifeShareEffectManager.Instance.AddLifeShareEffect(entity);
            if (members.Count > 1) LifeShareEffectByTransfer = LifeShareEffectManager.Instance.AddLifeShareEffect(receiver);
        }

        public void Deactive(EntityBase entity)
        {
            if (!IsApplied) return;
            IsApplied = false;
            if (!FightHelper.CheckFightAttrEntity(entity)) return;
            SetTransfer(entity, 0, 0, false);
            if (!toLifeShare) return;
            // An entity linked to itself was not added as a joining member, so it doesn't leave
            // either.
            if (entity.Charactor.mLifeShareMembers is { } members && transfer != entity.gid) Leave(entity, members);
            Release(ref LifeShareEffect);
            Release(ref LifeShareEffectByTransfer);
        }

        /// <summary>A group ends when only one member is left.</summary>
        private static void Leave(EntityBase entity, List<long> members)
        {
            members.Remove(entity.gid);
            entity.Charactor.mLifeShareMembers = null;
            // From [5, 7, 9] one may leave and the group goes on; from [5, 7] only [5] remains, so
            // the group is unregistered and the last member's transfer is cleared.
            if (members is not [var last]) return;
            LifeShareEffectManager.Instance.Remove(members);
            if (EntityManager.Instance.GetUpdateEntity(last) is { } alone)
                (alone.Charactor.mTransfer, alone.Charactor.mTransferToLifeShare) = (0, false);
        }

        private static void SetTransfer(EntityBase entity, long transfer, int ratio, bool toLifeShare)
        {
            var own = entity.Charactor;
            (own.mTransfer, own.mAttrTransfer[0], own.mTransferToLifeShare) = (transfer, ratio, toLifeShare);
        }

        /// <summary>
        /// Forgets the effect after releasing it, so that a second call does nothing.
        /// </summary>
        private static void Release(ref object? effect)
        {
            if (effect is not null) LifeShareEffectManager.Instance.ReleaseLifeShareEffect(effect);
            effect = null;
        }
    }
}
