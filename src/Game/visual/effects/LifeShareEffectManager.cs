namespace MORV.EntityExt;

/// <summary>Beams between entities that share HP, and a mark on each of them.</summary>
public sealed class LifeShareEffectManager : Singleton<LifeShareEffectManager>, ITimer
{
    private const int LifeShareLineEffectID = 100010203;
    private const int LifeShareEffectID = 30019;
    private const int Point = 3;

    private readonly List<List<long>> groups = [];
    private readonly Dictionary<long, LifeShareEffect> marks = [];
    private readonly List<Line> lines = [];
    private readonly List<EntityBase> chain = [];
    private int usedLines;

    public LifeShareEffectManager() => CTimerManager.GetInstance()?.AddLateUpdateAction(this, Update);

    /// <summary>A group is identified by its list object, which all members share.</summary>
    public void Add(List<long> data)
    {
        if (!groups.Exists(group => group == data)) groups.Add(data);
    }

    public void Remove(List<long> data) => groups.RemoveAll(group => group == data);

    /// <summary>Marks an entity. Further calls only count the users of the same mark.</summary>
    public object AddLifeShareEffect(EntityBase entity)
    {
        ArgumentNullException.ThrowIfNull(entity);
        if (!marks.TryGetValue(entity.gid, out var mark))
        {
            var effect = entity.StartEffect(LifeShareEffectID, float.MaxValue, Point, true, entity.localScale);
            marks[entity.gid] = mark = new LifeShareEffect(entity.gid, effect.gid);
        }
        mark.Users++;
        return mark;
    }

    /// <summary>Must be called once for each call of <see cref="AddLifeShareEffect"/>.</summary>
    public void ReleaseLifeShareEffect(object effect)
    {
        ArgumentNullException.ThrowIfNull(effect);
        var mark = (LifeShareEffect)effect;
        if (--mark.Users > 0) return;
        End(mark.EffectGid);
        if (marks.TryGetValue(mark.Owner, out var current) && current == mark) marks.Remove(mark.Owner);
    }

    /// <summary>Reuses the beams of the last frame in order, so that an unchanged group needs no new ones.</summary>
    private void Update()
    {
        usedLines = 0;
        foreach (var group in groups) Link(group);
        for (var i = usedLines; i < lines.Count; i++) End(lines[i].EffectGid);
        lines.RemoveRange(usedLines, lines.Count - usedLines);
    }

    /// <summary>Connects each entity with the nearest one that isn't connected yet, and the last with the first.</summary>
    private void Link(List<long> group)
    {
        chain.Clear();
        foreach (var gid in group)
            if (EntityManager.Instance.GetUpdateEntity(gid) is { } entity) chain.Add(entity);
        for (var i = 1; i < chain.Count; i++)
        {
            var nearest = i;
            for (var k = i + 1; k < chain.Count; k++)
                if (DistanceTo(k) < DistanceTo(nearest)) nearest = k;
            var next = chain[nearest];
            chain.RemoveAt(nearest);
            chain.Insert(i, next);
            Draw(chain[i - 1], next);

            float DistanceTo(int other) => chain[i - 1].position.DistanceOnXZSquare(chain[other].position);
        }
        if (chain.Count > 2) Draw(chain[0], chain[^1]);
    }

    private void Draw(EntityBase first, EntityBase second)
    {
        if (usedLines == lines.Count) lines.Add(new Line());
        lines[usedLines++].Update(first.GetEffectPoint(Point)!.Position, second.GetEffectPoint(Point)!.Position);
    }

    private static void End(long effectGid) => EffectManager.Instance.GetUpdateEffect(effectGid)?.OnDispose();

    private sealed class LifeShareEffect(long owner, long effectGid)
    {
        public long Owner => owner;

        public long EffectGid => effectGid;

        public int Users { get; set; }
    }

    private sealed class Line
    {
        private static readonly List<LineRenderer> Beams = [];

        public long EffectGid { get; private set; }

        public void Update(Vector3 from, Vector3 to)
        {
            // A change of scene may have ended the effect.
            if (EffectManager.Instance.GetUpdateEffect(EffectGid) is not { } effect) effect = Start();
            if (effect.Go is not { } o) return;
            o.Position = from;
            Beams.Clear();
            o.GetAllBelow(Beams, hiddenToo: true);
            foreach (var beam in Beams)
            {
                beam.InWorldSpace = true;
                beam.SetPoint(0, from);
                beam.SetPoint(1, to);
            }
        }

        private Effect Start()
        {
            var effect = EffectManager.Instance.CreateEffect();
            EffectGid = effect.gid;
            effect.OnStart(new EffectStartData { effectId = LifeShareLineEffectID, playTime = float.MaxValue });
            return effect;
        }
    }
}
