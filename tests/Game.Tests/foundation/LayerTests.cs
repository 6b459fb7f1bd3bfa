/*
 * Covers named layers and their masks, the table of which layers touch, tags, and sorting by
 * member names. The constructor calls GameLayer.Configure before each test, and Layers.Meet and
 * Layers.Block are then asked with layer numbers from GameLayer.GetLayer. The sorting test stands
 * apart and uses just the Item class at the end.
 */
namespace Game.Tests.Foundation;

public sealed class LayerTests : GameTest
{
    public LayerTests() => GameLayer.Configure();

    [Fact]
    public void A_mask_adds_the_bits_of_its_names()
    {
        var npc = GameLayer.GetLayer(GameLayer.NPC);
        Assert.Equal(0, GameLayer.GetLayerMask());
        Assert.Equal(1 << npc | 1, GameLayer.GetLayerMask(GameLayer.NPC, GameLayer.Default));
        // Bits are added, not combined with "or", so naming a layer twice yields the next higher
        // bit: 8 + 8 = 16.
        Assert.Equal(1 << npc + 1, GameLayer.GetLayerMask(GameLayer.NPC, GameLayer.NPC));
        // An unknown name is not refused but gives the highest bit, the same value as `1 << -1` in
        // C#.
        Assert.Equal(int.MinValue, GameLayer.GetLayerMask("no such layer"));
    }

    [Theory]
    [InlineData(GameLayer.Role, GameLayer.NPC, true)]
    [InlineData(GameLayer.Role, GameLayer.Player, false)]
    [InlineData(GameLayer.Role, GameLayer.AirWall, true)]
    [InlineData(GameLayer.IgnoreNPC, GameLayer.NPC, false)]
    [InlineData(GameLayer.IgnoreNPC, GameLayer.Wall, true)]
    [InlineData(GameLayer.IgnoreWall, GameLayer.Wall, false)]
    [InlineData(GameLayer.IgnoreWall, GameLayer.Ground, true)]
    [InlineData(GameLayer.TriggerForRole, GameLayer.NPC, false)]
    [InlineData(GameLayer.TriggerForRole, GameLayer.Role, true)]
    [InlineData(GameLayer.Bullet, GameLayer.AirWall, true)]
    [InlineData(GameLayer.UIModel, GameLayer.Role, false)]
    public void Layers_collide_as_their_names_say(string a, string b, bool touch)
    {
        Assert.Equal(touch, Layers.Meet(GameLayer.GetLayer(a), GameLayer.GetLayer(b)));
        // The pair is asked both ways round, since the table must be symmetric.
        Assert.Equal(touch, Layers.Meet(GameLayer.GetLayer(b), GameLayer.GetLayer(a)));
    }

    [Fact]
    public void A_projectile_flies_through_fighters_but_notices_them()
    {
        var (bullet, monster) = (GameLayer.GetLayer(GameLayer.Bullet), GameLayer.GetLayer(GameLayer.NPC));
        Assert.True(Layers.Meet(bullet, monster));
        // Meet is also true for layers that pass through each other; Block is true just where the
        // contact stops them.
        Assert.False(Layers.Block(bullet, monster));
        Assert.True(Layers.Block(bullet, GameLayer.GetLayer(GameLayer.Wall)));
    }

    [Fact]
    public void Objects_take_layers_and_known_tags()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        GameLayer.SetLayer(parent, GameLayer.Role, recursive: true);
        // Without `recursive` the child keeps the layer it got from the call before.
        GameLayer.SetLayer(parent, GameLayer.NPC);
        Assert.True(GameLayer.CompareLayer(parent, GameLayer.NPC));
        Assert.True(GameLayer.CompareLayer(child, GameLayer.Role));
        // An unknown layer logs one error and leaves the old layer in place.
        GameLayer.SetLayer(child, "no such layer");
        Assert.True(GameLayer.CompareLayer(child, GameLayer.Role));
        Assert.Single(LoggedErrors);

        Assert.True(GameTag.CompareTag(child, GameTag.Untagged));
        GameTag.SetTag(child, GameTag.Protal);
        Assert.True(GameTag.CompareTag(child, "_Protal"));
        // The exact spelling counts: "_Protal" is a known tag and "_Portal" is not. Unlike an
        // unknown layer, an unknown tag throws.
        Assert.Throws<ArgumentException>(() => GameTag.SetTag(child, "_Portal"));
    }

    [Fact]
    public void Lists_sort_by_named_members()
    {
        var items = new Item[] { new("b", 1, 3), new("a", 2, 2), new("a", 1, 1) };
        // Earlier names weigh more. The `!` turns Level round, so level 2 comes before level 1
        // within "a", while "a" still comes before "b".
        Assert.Equal([2f, 1f, 3f], SortUtil.Sort(items, ["!Name", "!Level"])!.Select(item => item.Weight));
        // The given array keeps its order; the sorted items come back separately.
        Assert.Equal(3, items[0].Weight);
        Assert.Equal([1f, 3f, 2f], SortUtil.Sort(items.ToList(), ["Level", "Name"])!.Select(item => item.Weight));
        Assert.Equal(0, SortUtil.Sort(items[0], items[1], "Weight"));
        Assert.Throws<MissingMemberException>(() => SortUtil.Sort(items[0], items[1], "Colour"));
    }

    private sealed class Item(string name, int level, float weight)
    {
        /// <summary>
        /// Level is a field while Name and Weight are properties, so the lookup by name has to find
        /// both kinds.
        /// </summary>
        public readonly int Level = level;

        public string Name { get; } = name;

        public float Weight { get; } = weight;
    }
}
