namespace MORV.EntityExt;

/// <summary>Who is near. All skills that mean the same camps share one look around a frame.</summary>
public sealed partial class SkillCtrl
{
    private readonly List<Look> looks = [];
    private int lookedAt = -1;

    internal bool IsAnybodyWithin(float range, int campMask)
    {
        if (lookedAt != Clock.FrameCount)
        {
            lookedAt = Clock.FrameCount;
            looks.Clear();
        }
        foreach (var look in looks)
            if (look.CampMask == campMask) return look.Nearest <= range;
        var nearest = EntityManager.Instance.GetNearestDistance(Entity.position, Entity.gid, Entity.camp, campMask, Constants.AttackableEntityTypeMask);
        looks.Add(new Look(campMask, nearest));
        return nearest <= range;
    }

    private readonly record struct Look(int CampMask, float Nearest);
}
