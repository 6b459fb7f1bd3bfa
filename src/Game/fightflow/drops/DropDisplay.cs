/// <summary>
/// Lets loot fall to the ground around an entity, at once or one item after another; for some goods only a number appears.
/// </summary>
public sealed class DropDisplay
{
    private const int Constant_DelayType_Defer = 1;

    /// <summary>Amounts of the same goods within this time are added up to one number.</summary>
    private const float Constant_Pop_DelayTime = 0.5f;

    private const float NearestDrop = 0.3f;

    /// <summary>Loot on the ground shows its name and nothing else.</summary>
    private static readonly int[] sDropEntityDisplay = [1, 0, 0, 0, 0, 0];

    private readonly List<DropEntrySet> _DeferEntries = [];
    private readonly List<DropPopEntry> _DeferPopEntries = [];
    private DropLogic? _Logic;
    /// <summary>
    /// True until Initialize has run. Both Drop methods return while it is set, which is why they
    /// may use `_Logic` without a null check.
    /// </summary>
    private bool _IsDispose = true;

    private static EntityRole? Role => EntityManager.Instance.EntityRole;

    private static float CurrentTime => CTimerManager.Instance.timeSinceLevelLoad;

    public void Initialize(DropLogic logic) => (_Logic, _IsDispose) = (logic, false);

    /// <summary>
    /// Items that have yet to fall and numbers that have yet to appear are discarded, not shown.
    /// Initialize makes the object usable again.
    /// </summary>
    public void Dispose()
    {
        _IsDispose = true;
        _DeferEntries.Clear();
        _DeferPopEntries.Clear();
    }

    public void OnUpdate(float dt)
    {
        // Runs backwards so that removing an entry doesn't shift one that is still to be visited.
        for (var i = _DeferEntries.Count - 1; i >= 0; i--)
            if (_DeferEntries[i].Update(dt)) _DeferEntries.RemoveAt(i);
        for (var i = _DeferPopEntries.Count - 1; i >= 0; i--)
        {
            var pop = _DeferPopEntries[i];
            if (pop.Expire > CurrentTime) continue;
            // Without a role the number isn't shown, but the entry is removed all the same.
            if (Role is { } role) VisionProcesser.PopDropHud(role, pop.Count, HUD_UPDATE_CONFIG_CONTENT.DROP_EXP_TEXT);
            _DeferPopEntries.RemoveAt(i);
        }
    }

    /// <summary>Rolls the drops of an entity that died in a fight without the server.</summary>
    public void Drop(EntityBase? entity)
    {
        if (_IsDispose || Role is not { entityData.isNeedSync: false } || entity?.entityData is not { treasureId: > 0 } data)
            return;
        var player = Global.Instance;
        // The roll comes before the check of the display, because DropLogic records the monster
        // and advances its random numbers. Skipping it for an entity without a display would
        // change the later rolls and the reported monsters.
        var items = _Logic!.GetDrop(data.treasureId, player.heroType, player.level, player.vip, player.fp);
        if (items.Count == 0 || data.dropDisplayId <= 0) return;
        if (ConfigHelper<ConfigSerDataDropDisplay>.Default[data.dropDisplayId] is { } display) Emit(entity, display, items);
    }

    /// <summary>Shows the drops that the server rolled.</summary>
    public void Drop(m_fight_drop_toc drop)
    {
        if (_IsDispose || Role is not { } role) return;
        // A gid of 0 stands for the player's own role. If no entity has the gid, nothing is shown.
        if ((drop.gid == 0 ? role : EntityManager.Instance.GetUpdateEntity(drop.gid)) is not { } entity) return;
        var display = ConfigHelper<ConfigSerDataDropDisplay>.Default[drop.drop_display]
            ?? throw new ArgumentException($"displayId: {drop.drop_display}");
        var items = new Dictionary<ConfigSerDataDropMonster, int>();
        foreach (var award in drop.awards.WithoutGaps())
        {
            // Awards with the same key are added up: amounts of 2 and 3 become one item with 5.
            // Keys without a row are left out.
            if (DropLogic.GetDropMonster(drop.drop_monster_id, award.key) is { } row)
                items[row] = items.GetValueOrDefault(row) + award.value;
        }
        Emit(entity, display, items);
    }

    private void Emit(EntityBase entity, ConfigSerDataDropDisplay display, Dictionary<ConfigSerDataDropMonster, int> items)
    {
        // Created with the first deferred item, so no empty set is queued. Items of one call share
        // a set and fall in turn, while sets of different calls run side by side.
        DropEntrySet? deferred = null;
        foreach (var (row, count) in items)
        {
            // The item's id is in one of three tables.
            var id = row.AwardTypeID;
            var goods = ConfigHelper<ConfigSerDataGoods>.Default.Find(id);
            if (goods is not null && CheckPopHudGoods(goods))
            {
                PopHud(goods, count);
                continue;
            }
            // Each table is searched only if the earlier ones had no match, which keeps the rule
            // that a DropEntry has exactly one of the three.
            var equip = goods is null ? ConfigHelper<ConfigSerDataEquip>.Default.Find(id) : null;
            var gem = goods is null && equip is null ? ConfigHelper<ConfigSerDataGem>.Default.Find(id) : null;
            if (goods is null && equip is null && gem is null) continue;
            // Both points are fixed now, also for deferred items, so these don't depend on where
            // the entity is when they fall.
            var entry = new DropEntry(entity.position, PlaceAround(entity.position, display.Radius),
                row, goods, equip, gem, count);
            if (display.DelayType != Constant_DelayType_Defer)
            {
                AddEntityDrop(entry, display);
                continue;
            }
            if (deferred is null) _DeferEntries.Add(deferred = new DropEntrySet(display));
            deferred.Entries.Enqueue(entry);
        }
    }

    private static Vector3 PlaceAround(Vector3 middle, float radius)
    {
        // With a radius of 2 the factor lies between 0.3 and 2. The point within the circle
        // shortens it further, so an item can land nearer than 0.3.
        var away = RandomSource.InsideUnitCircle * RandomSource.Range(NearestDrop, radius);
        var place = middle + new Vector3(away.X, 0, away.Y);
        // Without ground, or without a point on it within the radius, the unadjusted place at the
        // entity's height is used.
        return NavGround.Current is { } ground && ground.FindNearest(place, radius, out var nearest) ? nearest : place;
    }

    /// <summary>Whether the goods only show a number, with nothing on the ground.</summary>
    private static bool CheckPopHudGoods(ConfigSerDataGoods goods) => CommonConfigs.DropPopHudGoods.Contains(goods.ItemId);

    private void PopHud(ConfigSerDataGoods goods, int count)
    {
        var pop = _DeferPopEntries.Find(waiting => waiting.Goods == goods);
        // The time is set by the first amount and not extended by later ones: 3 at 10.0 s and 4 at
        // 10.4 s show as 7 from 10.5 s on.
        if (pop is null) _DeferPopEntries.Add(pop = new DropPopEntry(goods, CurrentTime + Constant_Pop_DelayTime));
        pop.Count += count;
    }

    private static void AddEntityDrop(DropEntry entry, ConfigSerDataDropDisplay display)
    {
        // Without a role the item is dropped for good, since Update has already taken it from the
        // queue.
        if (Role is not { } role) return;
        ScenesManager.Instance.currentScene?.AddEntity(new EntityData
        {
            entityType = EntityType.Drop,
            name = $"{entry.Name}x{entry.Count}",
            camp = 0,
            display = sDropEntityDisplay,
            configId = display.ID,
            bornPos = entry.StartPoint,
            modelId = entry.ModelId,
            bodySize = Vector3.One,
            boxSize = Vector3.One,
            targetGId = role.gid,
            dropParams = entry,
        });
        AudioManager.Instance.PlayFightSound(display.Sound, role.sceneObject);
    }

    private sealed class DropPopEntry(ConfigSerDataGoods goods, float expire)
    {
        public readonly ConfigSerDataGoods Goods = goods;
        public readonly float Expire = expire;
        public int Count;
    }

    /// <summary>Items that fall one after another.</summary>
    private sealed class DropEntrySet(ConfigSerDataDropDisplay config)
    {
        public readonly Queue<DropEntry> Entries = new();
        private float Tick;

        /// <summary>Lets the next item fall when its time has come; true when all have fallen.</summary>
        public bool Update(float dt)
        {
            Tick -= dt;
            // The tick starts at 0, so the first item falls in the first update. While the tick is
            // above 0, the result is false as long as items wait.
            if (Tick > 0 || !Entries.TryDequeue(out var entry)) return Entries.Count == 0;
            // Sets the wait anew without carrying over any excess, and at most one item falls per
            // call. With a wait of 0.2 and updates of 0.15, items fall in updates 1, 3 and 5.
            Tick = config.DelayArgs / Constants.UnitOfTime;
            AddEntityDrop(entry, config);
            // True together with the last item, so OnUpdate removes the set without another wait.
            return Entries.Count == 0;
        }
    }
}
