namespace MORV.EntityExt;

/// <summary>Reuses the parts of timelines, which are built for every entity that enters a fight.</summary>
public sealed class SkillProgressPool : Singleton<SkillProgressPool>
{
    public const int DEFAULT_CAPACITY = 512;

    private readonly Stack<SkillProgress> free = new(DEFAULT_CAPACITY);

    public SkillProgressPool() => AllocateCaches(DEFAULT_CAPACITY);

    public SkillProgress GetSkillProgress() => free.TryPop(out var progress) ? progress : new SkillProgress();

    public void Reclaim(SkillProgress sp) => free.Push(sp);

    public void AllocateCaches(int count)
    {
        while (free.Count < count) free.Push(new SkillProgress());
    }
}
