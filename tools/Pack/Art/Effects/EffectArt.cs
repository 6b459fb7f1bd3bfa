/*
 * Maps the number of an effect to a recipe that draws it. A caller looks the number up in All and
 * hands over an EffectBuilder; the recipe adds parts to it and returns nothing, so the whole
 * result lies in the builder. Parts made with Shine are light and parts made with Matter are solid
 * colour, and many effects pair them so that they show on both dark and bright ground. Shapes that
 * recur, such as slashes, rings, dust and sparks, are helpers at the end, which take the builder
 * first. Apart from the fixed colours nothing is shared, so a recipe can run any number of times.
 */
using System.Numerics;
using Engine;
using Pack.Art.Interface;

namespace Pack.Art.Effects;

/// <summary>
/// All effects by their ids. Ids below 30000 and a few above are used by the game's code, the others by tables and skills.
/// </summary>
internal static class EffectArt
{
    /// <summary>
    /// Shared by all recipes. Faded and Lit are used for their results, so a variant of a colour
    /// needs no entry of its own.
    /// </summary>
    private static readonly Color Warm = Color.Parse("#FFE9B8"), White = Color.Parse("#F4F8FF"), Blade = Color.Parse("#BFE8EE"),
        Fire = Color.Parse("#FF8A3C"), Water = Color.Parse("#4FB4CC"),
        Ember = Color.Parse("#FF5A2A"), Jade = Color.Parse("#6FE0B4"), Green = Color.Parse("#A6E06A"),
            Blue = Color.Parse("#7CC4F4"), Violet = Color.Parse("#B9A2FF"),
        Gold = Color.Parse("#FFD27A"), Blood = Color.Parse("#FF6A5A"), Dust = Color.Parse("#B7AF9E"), Stone = Palette.PaleStone,
            Smoke = Color.Parse("#6C7078"), Poison = Color.Parse("#7FA83E");

    /// <summary>
    /// Entries are set by index, so a number that is written twice raises no error: the later
    /// recipe silently replaces the earlier one. Look for a number here before giving it to a new
    /// effect. The order of the entries has no other meaning.
    /// </summary>
    public static readonly IReadOnlyDictionary<int, Action<EffectBuilder>> All = new Dictionary<int, Action<EffectBuilder>>
    {
        // Effects that the game's code starts.
        [2] = static e => e.Flat("glow", Ink.Deep.Faded(0.8f), 1.3f),
        [5] = static e => Landing(e, 1),
        [12] = static e => e.Matter("alert", Ember).Pulse(0.9f, 0.8f).Growing(0.6f, 1),
        [21] = static e => e.Flat("arrow", Jade, 0.35f, 4.2f),
        [22] = static e => e.Flat("arrow", Blood, 0.35f, 4.2f),
        [10182] = static e => e.Matter("swords", Gold).Pulse(1.2f, 0.7f).Growing(0.8f, 1),
        [20003] = static e =>
        {
            // Height is set before the first part is added, as in the other recipes that change
            // it.
            e.Height = -1;
            Pillar(e, Gold);
        },
        [30001] = static e =>
        {
            e.Height = 0.4f;
            // Three layers of different length: the ring is gone after 0.4 seconds and the flash
            // after 0.12, while the chips fly for up to 0.9 seconds.
            Ring(e, White, 2.4f, 0.4f);
            e.Matter("chip", Gold, 1).Burst(18, new Spread(0.5f, 0.9f), new Spread(0.1f, 0.22f)).Around(new Spread(2, 5), 0.3f)
                .Falling(10).Turning(new Spread(-500, 500));
            Flash(e, Gold, 1.6f);
        },
        [30003] = static e =>
        {
            e.Shine("glow", Blood).Lasting(0.5f);
            e.Trail(Blood, 0.16f, 0.35f);
        },
        [30004] = static e =>
        {
            // The flash marks the moment and is over after 0.12 seconds; the crosses rise for 0.8
            // seconds.
            Flash(e, Blood, 1);
            e.Shine("cross", Blood, 1).Burst(6, 0.8f, new Spread(0.12f, 0.2f)).Up(new Spread(0.6f, 1.4f), 30, 0.4f);
        },
        [30019] = static e =>
        {
            e.Shine("ring", Violet).Pulse(1.4f, 1.3f).Flat().Growing(0.6f, 1);
            e.Shine("dot", Violet, 1).Stream(8, 1.1f, 0.12f).Up(0.8f, 0, 0.5f);
        },
        [30021] = static e =>
        {
            e.Height = 0.4f;
            // Two strokes tilted by 50 and -50 degrees make a cross. The second starts 0.1 seconds
            // later, so that they read as two cuts, and it ends at 0.4 seconds.
            Cut(e, White, 3, 50);
            Cut(e, White, 3, -50, 0.1f);
            Flash(e, Blood, 3.4f, 0.16f);
            Sparks(e, Blood, 26, 6, 0.16f);
        },
        [30022] = static e =>
        {
            e.Height = 0.4f;
            e.Shine("ring", Blue).Pulse(1.6f, 1.9f).Growing(0.85f, 1);
            e.Shine("dot", Blue, 1).Stream(6, 1.2f, 0.1f).Around(0.3f, 0.8f);
        },
        [60004] = static e =>
        {
            // The swirl and the dots share the height -0.9, so that the dots rise out of the
            // swirl. Change both together.
            e.Shine("swirl", Jade).Pulse(3, 2.2f).Flat().Turning(60, fromAnywhere: false).At(-0.9f);
            e.Shine("dot", Jade, 1).Stream(7, 2.2f, new Spread(0.07f, 0.13f)).Up(0.6f, 0, 0.7f).At(-0.9f);
        },
        [100010203] = static e => e.Line(Violet, 0.12f),
        [100020402] = static e => Pillar(e, Warm),
        [100112001] = static e =>
        {
            e.Shine("rim", Jade).Pulse(0.9f, 1.1f).Flat().Growing(0.35f, 1);
            e.Shine("dot", Jade).Pulse(0.9f, 0.4f);
        },

        // Heroes' skills.
        [30101] = static e => Slash(e, Blade, 3.4f, true, -26),
        [30002] = static e => Slash(e, Blade, 3.4f, false, 20),
        [30102] = static e =>
        {
            // The last hit of a chain.
            Slash(e, Blade, 4.2f, true, 8);
            // The stroke stands steeply at 64 degrees across the nearly level slash. StartAngle is
            // a property, so it has to end the chain.
            e.Shine("cut", White).Burst(1, 0.24f, 3.6f).At(1.1f, 1.2f).Growing(0.3f, 1.2f).StartAngle = 64;
            e.Matter("leaf", Green, 1).Burst(9, new Spread(0.5f, 0.8f), new Spread(0.14f, 0.22f))
                .Ahead(new Spread(2, 5), 50, 0.4f).At(0.9f, 0.8f).Falling(3, 2).Turning(new Spread(-300, 300));
            Dusty(e, 7, 0.8f, 1.8f);
        },
        [30103] = static e =>
        {
            // A projectile that flies ahead.
            e.Shine("crescent", Blade).Lasting(2.4f).Flat();
            // The dots stay where they appear while the crescent moves on, which draws its path
            // behind it.
            e.Shine("dot", Jade, 1).Stream(50, 0.35f, new Spread(0.06f, 0.14f)).Around(0.6f, 0.7f).StayBehind();
        },
        [30104] = static e =>
        {
            // Three whirls climb above each other: they start at 0, 0.16 and 0.32 seconds, at
            // heights of 0.58, 0.93 and 1.28, and are turned by 0, 100 and 200 degrees so that
            // their pictures do not line up. The last one ends at 0.72 seconds.
            for (var i = 0; i < 3; i++)
            {
                e.Matter("whirl", i == 1 ? Green : Jade).Burst(1, 0.4f, 4.6f, i * 0.16f).Flat(i * 100)
                    .Turning(-900, fromAnywhere: false).At(0.58f + i * 0.35f).Growing(0.5f, 1);
                // The light has the same start, turn and spin as the solid whirl beneath it and
                // lies 0.02 higher. If one of these values changes in one of them, the two drift
                // apart.
                e.Shine("whirl", Blade).Burst(1, 0.34f, 4.2f, i * 0.16f).Flat(i * 100)
                    .Turning(-900, fromAnywhere: false).At(0.6f + i * 0.35f).Growing(0.5f, 1);
            }
            e.Matter("leaf", Green, 1).Burst(16, new Spread(0.5f, 0.9f), new Spread(0.12f, 0.2f)).Outwards(new Spread(2, 4), 0.8f)
                .At(0.6f).Turning(new Spread(-400, 400)).Falling(2, 2);
            Dusty(e, 8, 1.4f, 2);
        },
        [30005] = static e =>
        {
            // The negative speed turns Up into a fall: these flames start at a height of 4 and
            // rush down, while the second stream burns slowly upwards from the ground.
            e.Shine("flame", Fire).Stream(50, new Spread(0.3f, 0.45f), new Spread(0.5f, 0.9f), 1.6f)
                .Up(new Spread(-12, -9), 0, 2.8f).At(4).Streaking(0.06f);
            e.Shine("flame", Ember, 1).Stream(38, new Spread(0.4f, 0.7f), new Spread(0.4f, 0.8f), 1.7f)
                .Up(new Spread(0.5f, 1.4f), 8, 2.8f);
            // As wide as the rain hits: players run out of the ring.
            e.Shine("ring", Fire).Burst(1, 1.8f, 7.1f).Flat();
        },
        [30006] = static e => Dusty(e, 7, 0.8f, 1.4f),
        [30007] = static e =>
        {
            // Light alone would be invisible on pale stone.
            e.Matter("ball", Ember).Lasting(0.8f);
            e.Matter("ball", Warm).Lasting(0.45f);
            e.Shine("glow", Fire).Lasting(2);
            // The flames stay behind the flying ball and so form its tail.
            e.Matter("flame", Fire, 1).Stream(70, 0.3f, new Spread(0.4f, 0.65f)).Around(0.4f, 0.12f)
                .Turning(new Spread(-200, 200)).StayBehind();
        },
        [30008] = static e =>
        {
            e.Shine("ring", Fire).Burst(2, 0.7f, 5).Flat().At(0.12f).Growing(0.2f, 1);
            // The negative fall lets the flames rise while they spread with the rings.
            e.Shine("flame", Fire, 1).Burst(22, new Spread(0.5f, 0.8f), new Spread(0.5f, 0.8f))
                .Outwards(new Spread(2.4f, 3), 0.5f).At(0.4f).Falling(-1, 1.5f);
            Flash(e, Gold, 2.4f);
        },
        [30009] = static e =>
        {
            // The spikes start 0.5 below and shoot up at 9 to 12. Their fall is 0, so they stand
            // until they vanish instead of dropping back.
            e.Matter("spike", Palette.Bamboo.Lit(0.2f)).Burst(9, new Spread(0.6f, 0.8f), new Spread(1.1f, 1.7f))
                .Up(new Spread(9, 12), 0, 0.8f).At(-0.5f).Falling(0, 12);
            e.Matter("leaf", Green, 1).Burst(10, 0.8f, 0.16f).Up(new Spread(2, 4), 40, 0.4f).Falling(6)
                .Turning(new Spread(-400, 400));
            Dusty(e, 6, 0.9f, 1.2f);
        },

        // Hits.
        [30011] = static e =>
        {
            Flash(e, Warm, 1.5f);
            Sparks(e, Gold, 14, 5, 0.12f);
            // Turning(0) gives no spin but leaves fromAnywhere at its default, so the star appears
            // at another angle with each hit.
            e.Shine("star", White).Burst(1, 0.16f, 1.3f).Turning(0);
        },
        [30012] = static e =>
        {
            // The crack stays for 1.6 seconds, long after the ring with its 0.45 seconds, as the
            // mark that the blow leaves.
            e.Matter("crack", Ink.Deep).Burst(1, 1.6f, 5).Flat();
            Ring(e, Warm, 6.5f, 0.45f);
            Landing(e, 2.2f);
        },
        [30013] = static e =>
        {
            // The rims start 0.16 seconds apart and live for 0.5, so all three are visible between
            // 0.32 and 0.5 seconds, like waves running outwards.
            for (var i = 0; i < 3; i++) e.Shine("rim", Ember).Burst(1, 0.5f, 6, i * 0.16f).Growing(0.1f, 1);
            e.Shine("dot", Fire, 1).Burst(24, new Spread(0.4f, 0.8f), 0.16f).Around(new Spread(3, 6), 0.6f).Falling(0, 2)
                .Streaking();
        },
        [30014] = static e => e.Matter("chip", Palette.Bamboo).Burst(12, new Spread(0.5f, 0.8f), new Spread(0.08f, 0.18f))
            .Up(new Spread(2, 4), 50, 0.2f).Falling(9).Turning(new Spread(-500, 500)),

        // Hits by element: fire, ice, thunder, poison.
        [30015] = static e =>
        {
            // The hits by element share one plan: a short flash in the element's colour, then
            // shapes that tell the elements apart even without colour. Here flames that rise,
            // since their fall is negative.
            Flash(e, Fire, 1.7f, 0.16f);
            e.Shine("flame", Ember).Burst(8, new Spread(0.25f, 0.5f), new Spread(0.3f, 0.55f))
                .Around(new Spread(1, 3), 0.1f).Falling(-3, 2);
            Sparks(e, Gold, 14, 5, 0.13f);
        },
        [30016] = static e =>
        {
            Flash(e, Blue, 1.6f, 0.16f);
            e.Shine("star", White).Burst(1, 0.22f, 1.4f).Turning(0);
            // Splinters of ice have weight: they fall at 9, where the flames of the fire hit rise.
            e.Matter("chip", Blue.Lit(0.45f), 1).Burst(14, new Spread(0.35f, 0.7f), new Spread(0.1f, 0.26f))
                .Around(new Spread(1.6f, 4), 0.15f).Falling(9).Turning(new Spread(-500, 500));
        },
        [30017] = static e =>
        {
            Flash(e, Violet, 2, 0.14f);
            // White bolts for at most 0.18 seconds, then violet ones from 0.06 seconds on that
            // last up to 0.3, so that the lightning seems to flicker and fade. Without spin, but
            // with a free start angle, they point in all directions.
            e.Shine("bolt", White).Burst(3, new Spread(0.08f, 0.18f), new Spread(1.2f, 1.9f)).Turning(0);
            e.Shine("bolt", Violet, 1).Burst(4, new Spread(0.14f, 0.3f), new Spread(0.8f, 1.5f), 0.06f).Turning(0);
            Sparks(e, Violet, 12, 7, 0.1f);
        },
        [30018] = static e =>
        {
            Flash(e, Green, 1.3f, 0.18f);
            // Solid puffs instead of light make the cloud look heavy; it swells from half its size
            // to 1.2 times.
            e.Matter("puff", Poison.Faded(0.7f)).Burst(6, new Spread(0.4f, 0.8f), new Spread(0.4f, 0.7f))
                .Around(new Spread(0.6f, 1.4f), 0.1f).Turning(new Spread(-60, 60)).Growing(0.5f, 1.2f);
            e.Matter("bubble", Green, 1).Burst(9, new Spread(0.5f, 0.9f), new Spread(0.1f, 0.22f))
                .Up(new Spread(0.8f, 2), 50, 0.2f);
        },

        // Appearing and disappearing.
        [30121] = static e =>
        {
            Ring(e, Blue, 2.6f, 0.6f);
            // The beam narrows from 1 to 0.7 while the ring on the ground spreads.
            e.Shine("beam", Blue).Burst(1, 0.7f, 3).At(1.4f).Growing(1, 0.7f);
            e.Shine("dot", White, 1).Burst(16, new Spread(0.5f, 1), 0.1f).Up(new Spread(1, 3), 6, 0.6f);
        },
        [30122] = static e =>
        {
            // Two whirls, the second 0.14 seconds later, 0.8 higher and turned by 140 degrees, so
            // that the wind climbs around the figure.
            for (var i = 0; i < 2; i++)
            {
                e.Matter("whirl", (i == 0 ? Jade : Green).Faded(0.85f)).Burst(1, 0.7f, 2.6f, i * 0.14f).Flat(i * 140)
                    .Turning(620, fromAnywhere: false).At(0.25f + i * 0.8f).Growing(0.4f, 1);
            }
            e.Matter("leaf", Green).Burst(22, new Spread(0.6f, 1.1f), new Spread(0.18f, 0.3f)).Up(new Spread(2, 4.5f), 36, 0.5f)
                .Falling(6, 1).Turning(new Spread(-300, 300));
            Dusty(e, 8, 0.9f, 1.2f);
        },
        [30125] = static e =>
        {
            Ring(e, Fire, 2.2f, 0.5f);
            e.Shine("flame", Fire).Stream(30, new Spread(0.35f, 0.6f), new Spread(0.35f, 0.6f), 0.6f)
                .Outwards(new Spread(0.1f, 0.4f), 0.5f).Falling(-4);
            e.Shine("dot", Gold, 1).Burst(18, new Spread(0.5f, 1), new Spread(0.06f, 0.12f))
                .Up(new Spread(1.5f, 4), 24, 0.3f).Falling(2, 1);
        },
        [30026] = static e =>
        {
            Flash(e, Fire, 2, 0.2f);
            // Flames come first and rise; the smoke lives longer, up to 1.3 seconds, and the
            // scraps fall, so the burst clears from the inside.
            e.Shine("flame", Ember).Burst(14, new Spread(0.4f, 0.8f), new Spread(0.4f, 0.8f))
                .Around(new Spread(1, 2.6f), 0.2f).Falling(-2, 2).At(0.4f);
            e.Matter("puff", Smoke.Faded(0.6f), 1).Burst(7, new Spread(0.7f, 1.3f), new Spread(0.5f, 0.9f))
                .Up(new Spread(0.6f, 1.4f), 30, 0.3f).Turning(new Spread(-50, 50)).Growing(0.4f, 1.3f);
            e.Matter("chip", Palette.Lantern, 1).Burst(10, new Spread(0.5f, 0.9f), new Spread(0.08f, 0.18f))
                .Up(new Spread(1, 3), 60, 0.2f).Falling(5, 1).Turning(new Spread(-400, 400));
        },
        [30023] = static e =>
        {
            e.Matter("crack", Ink.Deep).Burst(1, 2, 5.5f).Flat();
            Landing(e, 2.4f);
            // The flames wait for 0.3 seconds, until the dust of the landing has spread, and then
            // come out of the crack.
            e.Shine("flame", Ember, 1).Burst(12, new Spread(0.7f, 1.2f), new Spread(0.5f, 0.9f), 0.3f)
                .Up(new Spread(1, 2.4f), 20, 1.2f);
        },
        [30024] = static e =>
        {
            e.Matter("puff", Dust.Lit(0.3f)).Burst(9, new Spread(0.4f, 0.8f), new Spread(0.6f, 1.1f))
                .Around(new Spread(0.6f, 1.6f), 0.3f).At(0.4f).Turning(new Spread(-60, 60)).Growing(0.5f, 1.3f);
            e.Shine("star", Warm, 1).Burst(7, new Spread(0.4f, 0.7f), new Spread(0.2f, 0.34f)).Up(new Spread(1, 2.4f), 40, 0.3f)
                .At(0.4f);
        },
        [30025] = static e =>
        {
            // A size of 2.6 gives a ring of 6.76, 23 puffs and 20 chips; the 40 larger stones here
            // come on top of those.
            Landing(e, 2.6f);
            e.Matter("chip", Stone, 1).Burst(40, new Spread(0.8f, 1.5f), new Spread(0.2f, 0.5f)).Up(new Spread(3, 7), 50, 1).At(1)
                .Falling(11).Turning(new Spread(-300, 300));
            Pillar(e, Ember);
        },

        // Drops by quality: first the trail while they fly, then the glow on the ground.
        [30031] = static e => Tail(e, White),
        [30032] = static e => Tail(e, Green),
        [30033] = static e => Tail(e, Blue),
        [30041] = static e => Booty(e, White),
        [30042] = static e => Booty(e, Green),
        [30043] = static e => Booty(e, Blue),

        // States of a fighter.
        [30051] = static e =>
        {
            // Parts of the lasting states use Stream or Pulse, which keep going, rather than Burst
            // alone. Negative heights start them below the effect's origin.
            e.Shine("flame", Fire).Stream(16, new Spread(0.5f, 0.8f), new Spread(0.35f, 0.6f))
                .Up(new Spread(0.6f, 1.4f), 10, 0.35f).At(-0.4f);
            e.Shine("dot", Ember, 1).Stream(8, 1, 0.07f).Up(new Spread(1, 2), 20, 0.35f);
        },
        [30052] = static e =>
        {
            // Kept in a variable because the tilt of 12 degrees is set on the part's own object,
            // for which the builder's chain has no call here.
            var circle = e.Shine("star", Gold).Stream(7, 0.9f, 0.34f).Outwards(0, 0.45f).At(-0.25f);
            circle.Object.LocalAngles = new Vector3(12, 0, 0);
            circle.Turning(300);
        },
        [30053] = static e =>
        {
            e.Shine("rim", Jade).Pulse(1.5f, 1.9f).Growing(0.9f, 1);
            // The leaves drift upwards, as their fall is slightly negative.
            e.Matter("leaf", Green, 1).Stream(9, 1.1f, 0.2f).Outwards(0.2f, 0.8f).Turning(new Spread(60, 200)).Falling(-0.4f);
        },
        [30054] = static e =>
        {
            e.Shine("cross", Green).Stream(12, 1, new Spread(0.14f, 0.24f), 1).Up(new Spread(0.8f, 1.5f), 4, 0.45f).At(-0.6f);
            // The ring and the glow come once, when the healing colour first appears; the crosses
            // above are a stream.
            e.Shine("ring", Green).Burst(1, 0.9f, 1.8f).Flat().At(-0.9f).Growing(0.4f, 1);
            e.Shine("glow", Green).Burst(1, 0.7f, 2);
        },
        [30055] = static e => e.Matter("puff", Smoke.Faded(0.6f)).Stream(6, 1.4f, new Spread(0.5f, 0.8f))
            .Up(new Spread(0.2f, 0.5f), 20, 0.4f).Turning(new Spread(-40, 40)),

        [30056] = static e =>
        {
            // The frozen state.
            e.Shine("glow", Blue.Faded(0.5f)).Pulse(1.6f, 2.2f);
            e.Matter("crystal", Blue.Lit(0.5f)).Stream(9, 1.3f, new Spread(0.5f, 0.9f))
                .Outwards(0, 0.5f).At(-0.6f).Growing(0.4f, 1);
            e.Shine("star", White, 1).Stream(6, 0.8f, new Spread(0.12f, 0.22f)).Up(0.4f, 20, 0.6f).At(-0.6f);
        },
        [30057] = static e =>
        {
            e.Matter("bubble", Green).Stream(9, new Spread(0.7f, 1.1f), new Spread(0.1f, 0.24f))
                .Up(new Spread(0.4f, 1), 14, 0.4f).At(-0.5f);
            e.Matter("puff", Poison.Faded(0.4f), 1).Stream(4, 1.4f, new Spread(0.5f, 0.8f))
                .Up(0.2f, 30, 0.35f).At(-0.4f).Turning(new Spread(-30, 30));
        },
        [30058] = static e =>
        {
            // An area that pulls entities towards its centre.
            e.Shine("swirl", Violet).Pulse(1.2f, 4.6f).Flat().Turning(420, fromAnywhere: false).At(0.06f).Growing(1.1f, 0.7f);
            e.Shine("swirl", White, 1).Pulse(0.8f, 2.4f).Flat().Turning(620, fromAnywhere: false).At(0.2f).Growing(1.1f, 0.5f);
            // A negative speed moves the leaves inwards. At 2 to 3 per second for 0.8 seconds they
            // cover 1.6 to 2.4, about the 2.2 at which they start, so they vanish near the centre.
            // The swirls shrink for the same impression.
            e.Matter("leaf", Green, 1).Stream(14, 0.8f, new Spread(0.12f, 0.2f))
                .Outwards(new Spread(-3, -2), 2.2f).At(0.4f).Turning(new Spread(-300, 300));
        },
        [30059] = static e =>
        {
            // A strengthening buff: light that climbs up around the figure.
            e.Shine("rim", Gold).Stream(3, 0.9f, 1.5f).Flat().At(-0.7f).Growing(1, 0.8f).Gravity = -1.6f;
            e.Shine("dot", Gold, 1).Stream(12, new Spread(0.6f, 1), new Spread(0.06f, 0.12f))
                .Up(new Spread(1, 2.2f), 0, 0.6f).At(-0.8f);
        },

        // Areas that skills leave on the ground until they end.
        [30081] = static e =>
        {
            // The marked place to which a skill returns its caster.
            e.Shine("rim", Jade).Pulse(1.6f, 1.7f).Flat().At(0.05f);
            e.Shine("swirl", Jade.Faded(0.7f)).Pulse(2, 1.3f).Flat().Turning(-90, fromAnywhere: false).At(0.05f);
            e.Shine("beam", Jade.Faded(0.35f), 1).Pulse(1.6f, 1.4f).At(0.65f);
        },
        [30082] = static e =>
        {
            // The place where helpers are summoned.
            e.Shine("swirl", Violet).Burst(1, 0.9f, 3.2f).Flat().Turning(300, fromAnywhere: false).At(0.06f).Growing(0.3f, 1);
            Ring(e, Violet, 3, 0.7f);
            // The beam and the stars wait for 0.25 seconds, so the swirl is seen opening before
            // anything comes out of it.
            e.Shine("beam", Violet).Burst(1, 0.7f, 3.4f, 0.25f).At(1.6f);
            e.Shine("star", White, 1).Burst(18, new Spread(0.5f, 1), new Spread(0.12f, 0.24f), 0.25f)
                .Up(new Spread(1.5f, 3.5f), 14, 0.6f);
        },
        [30083] = static e =>
        {
            // An area with a helpful buff.
            e.Shine("ring", Gold).Pulse(2, 5.8f).Flat().At(0.05f).Growing(0.96f, 1);
            // The disc lies at 0.04, just below the ring at 0.05, so the two never share a plane.
            // Its width of 5.6 is also that of the poisoned area, and both stand for a radius of
            // 2.8.
            e.Shine("disc", Gold.Faded(0.22f)).Pulse(2, 5.6f).Flat().At(0.04f);
            e.Shine("dot", Warm, 1).Stream(16, new Spread(0.9f, 1.5f), new Spread(0.06f, 0.13f)).Up(new Spread(0.4f, 1), 0, 2.6f);
        },
        [30084] = static e =>
        {
            // An area of poison.
            e.Matter("disc", Poison.Faded(0.45f)).Pulse(2, 5.6f).Flat().At(0.04f);
            e.Matter("bubble", Green).Stream(15, new Spread(0.6f, 1), new Spread(0.14f, 0.34f))
                .Up(new Spread(0.2f, 0.6f), 0, 2.3f);
            e.Matter("puff", Poison.Faded(0.32f), 1).Stream(8, 1.8f, new Spread(0.8f, 1.4f))
                .Up(0.25f, 0, 2.2f).Turning(new Spread(-30, 30));
        },
        [30085] = static e =>
        {
            // A stroke of lightning.
            e.Shine("bolt", White).Burst(1, 0.16f, 5).At(2.4f);
            e.Shine("bolt", Violet).Burst(2, 0.26f, 5, 0.05f).At(2.4f);
            Ring(e, Violet, 3.6f, 0.35f);
            Flash(e, White, 3, 0.1f);
            Sparks(e, Violet, 18, 7, 0.13f);
        },
        [30086] = static e =>
        {
            // Ice that breaks out of the ground.
            e.Matter("crystal", Blue.Lit(0.5f)).Burst(12, new Spread(0.7f, 1), new Spread(0.9f, 1.6f))
                .Outwards(0.2f, 1.1f).At(0.35f).Growing(0.3f, 1);
            // The ring is over after 0.4 seconds, while the crystals stand for 0.7 to 1.
            Ring(e, Blue, 4, 0.4f);
            e.Matter("puff", White.Faded(0.5f), 1).Burst(9, new Spread(0.5f, 1), new Spread(0.6f, 1))
                .Outwards(new Spread(1, 2), 0.8f).At(0.2f).Falling(0, 2);
        },

        // Projectiles.
        [30091] = static e =>
        {
            // A blade that spins out and comes back.
            e.Matter("whirl", Jade).Lasting(2.1f).Flat().Turning(-1100, fromAnywhere: false);
            // Two darts at right angles form a cross with four points. They spin at the same -1100
            // as the whirl, so that all of it turns as one blade.
            foreach (var turn in (float[])[0, 90])
                e.Matter("dart", Green.Lit(0.3f)).Lasting(1.7f).Flat(turn).Turning(-1100, fromAnywhere: false).At(0.02f);
            e.Matter("leaf", Green, 1).Stream(16, 0.4f, new Spread(0.1f, 0.16f))
                .Around(0.5f, 0.3f).Turning(new Spread(-300, 300)).StayBehind();
        },
        [30092] = static e =>
        {
            // A dart of bamboo.
            e.Matter("dart", Palette.Bamboo.Lit(0.3f)).Lasting(1.3f).Flat();
            // The wide green trail is solid so that it shows on bright ground; the narrow white
            // one runs inside it as its core.
            e.Trail(Green, 0.2f, 0.26f, isSolid: true);
            e.Trail(White, 0.07f, 0.12f);
        },
        [30093] = static e =>
        {
            e.Shine("glow", Blue).Lasting(0.9f);
            e.Matter("crystal", Blue.Lit(0.6f)).Lasting(0.5f);
            // Built like the other projectiles: a core that lasts as long as the effect does, and
            // a trail that shows its path.
            e.Trail(Blue, 0.2f, 0.22f);
        },

        // Dust, footmarks, portals and lights.
        [30061] = static e => e.Matter("puff", Dust.Faded(0.55f)).Stream(9, new Spread(0.4f, 0.7f), new Spread(0.25f, 0.45f))
            .Up(new Spread(0.2f, 0.6f), 30, 0.12f).Turning(new Spread(-50, 50)).StayBehind(),
        [30062] = static e => e.Shine("foot", Jade).Burst(1, 1.4f, 0.3f).Flat().At(0.04f),
        // The cloud out of which a mount steps.
        [30063] = static e => e.Matter("puff", Dust.Faded(0.8f)).Burst(16, new Spread(0.4f, 0.8f), new Spread(0.7f, 1.3f))
            .Outwards(new Spread(0.4f, 1.2f), 0.8f).At(0.5f).Falling(-0.5f, 2).Turning(new Spread(-60, 60)).Growing(0.7f, 1.3f)
            .StayBehind(),
        [30071] = static e =>
        {
            // The swirl lies flat by default and is turned by -90 degrees to stand upright. The
            // parts of the portal share the height 1.22; move them together.
            e.Shine("swirl", Blue).Lasting(2.3f).Flat(0, new Vector3(-90, 0, 0)).Turning(110, fromAnywhere: false).At(1.22f);
            e.Shine("glow", Blue).Pulse(2.4f, 2.6f).At(1.22f);
            e.Shine("dot", White, 1).Stream(12, 1.2f, new Spread(0.06f, 0.12f)).Around(0.5f, 0.9f).At(1.22f);
        },
        [30072] = static e =>
        {
            e.Shine("glow", Gold.Faded(0.5f)).Pulse(2, 1.8f);
            e.Shine("dot", Gold, 1).Stream(9, 1.5f, new Spread(0.06f, 0.12f)).Up(new Spread(0.3f, 0.9f), 0, 0.5f);
        },
        [30074] = static e =>
        {
            e.Shine("glow", Fire.Faded(0.5f)).Pulse(1.3f, 1.9f);
            // The dots stay behind, so that they trail when the light is carried along.
            e.Shine("dot", Gold, 1).Stream(5, new Spread(0.6f, 1.1f), new Spread(0.05f, 0.09f))
                .Up(new Spread(0.5f, 1.2f), 20, 0.2f).StayBehind();
        },
        [30073] = static e =>
        {
            e.Shine("glow", Blue).Lasting(0.55f);
            e.Trail(Blue, 0.14f, 0.28f);
        },

        // The guarded area of a monster: a ring with a radius of one unit.
        [30211] = static e => e.Rim("thread", Ember.Faded(0.25f), 0.9f, 0.98f),

        // Warnings of hits: a circle, a quarter of a circle and a square ahead, each one unit long. They fill within a second.
        [30201] = static e => Warning(e, "rim", "disc"),
        [30202] = static e => Warning(e, "sector", "sector"),
        [30203] = static e =>
        {
            // The frame shows the whole area at once and the plain square fills it within one
            // second. Both start from the same 0.5 and 1, so that the filling ends at the frame.
            e.Flat("frame", Blood.Faded(0.8f), 0.5f, 1);
            e.Fill(e.Flat("plain", Ember.Faded(0.4f), 0.5f, 1), 1);
        },
    };

    /// <summary>The trace of a blade in front of the fighter, in a tilted plane.</summary>
    private static void Slash(EffectBuilder e, Color color, float size, bool fromRight, float tilt)
    {
        // The picture sweeps clockwise; turned upside down, the cut comes from the right.
        var plane = new Vector3(0, 0, tilt + (fromRight ? 180 : 0));
        // Light alone would be invisible on pale stone.
        e.Matter("slash", Water).Burst(1, 0.28f, size).Flat(246, plane).Turning(-420, fromAnywhere: false).At(0.94f);
        // Three layers follow the same path and fade one after another: white after 0.13 seconds,
        // the colour after 0.22 and the solid one after 0.28. Angle, plane and spin must stay
        // equal in all three, or the blade splits into several.
        e.Shine("slash", color).Burst(1, 0.22f, size).Flat(246, plane).Turning(-420, fromAnywhere: false).At(0.95f);
        e.Shine("slash", White).Burst(1, 0.13f, size * 0.94f).Flat(246, plane).Turning(-420, fromAnywhere: false).At(0.95f);
        // The dots fly ahead of the fighter and do not follow the sweep, so they outlast it by up
        // to 0.18 seconds.
        e.Shine("dot", color, 1).Burst(9, new Spread(0.2f, 0.4f), new Spread(0.05f, 0.1f)).Ahead(new Spread(2, 5), 60, 0.5f)
            .At(0.95f, 0.7f).Streaking();
    }

    /// <summary>
    /// The stroke grows from 0.3 to 1.2 of its size while it lives for 0.3 seconds. With after,
    /// several cuts can follow each other in one effect.
    /// </summary>
    private static void Cut(EffectBuilder e, Color color, float size, float tilt, float after = 0) =>
        e.Shine("cut", color).Burst(1, 0.3f, size, after).Growing(0.3f, 1.2f).StartAngle = tilt;

    /// <summary>
    /// Short by default, at 0.12 seconds, since it marks a moment; callers with a slower burst pass
    /// up to 0.2.
    /// </summary>
    private static void Flash(EffectBuilder e, Color color, float size, float seconds = 0.12f) => e.Shine("glow", color)
        .Burst(1, seconds, size).Growing(0.6f, 1);

    /// <summary>
    /// The size and speed given are upper limits: a speed of 6 and a size of 0.16 give sparks with
    /// speeds from 2.4 to 6 and sizes from 0.08 to 0.16.
    /// </summary>
    private static void Sparks(EffectBuilder e, Color color, int count, float speed, float size) => e.Shine("dot", color, 1)
        .Burst(count, new Spread(0.18f, 0.45f), new Spread(size * 0.5f, size)).Around(new Spread(speed * 0.4f, speed))
            .Falling(8, 1).Streaking();

    /// <summary>
    /// The size is the full width at the end; the ring starts at 0.15 of it, so a size of 4 opens
    /// from 0.6.
    /// </summary>
    private static void Ring(EffectBuilder e, Color color, float size, float seconds) => e.Shine("ring", color)
        .Burst(1, seconds, size).Flat().At(0.05f).Growing(0.15f, 1);

    /// <summary>
    /// As with sparks, size and speed are upper limits and the lower ones are half of them. The
    /// slightly negative fall keeps the dust hanging in the air.
    /// </summary>
    private static void Dusty(EffectBuilder e, int count, float size, float speed) => e.Matter("puff", Dust.Faded(0.7f), 1)
        .Burst(count, new Spread(0.4f, 0.8f), new Spread(size * 0.5f, size)).Outwards(new Spread(speed * 0.5f, speed), 0.3f)
            .At(0.15f)
        .Falling(-0.4f, 2).Turning(new Spread(-60, 60)).Growing(0.5f, 1.3f);

    /// <summary>The landing of something heavy.</summary>
    private static void Landing(EffectBuilder e, float size)
    {
        Ring(e, Dust.Lit(0.4f), 2.6f * size, 0.4f);
        // The counts are cut down to whole numbers: a size of 2.2 gives 19 puffs from 19.8, and
        // below it 17 chips from 17.6. A size under 0.125 would leave no chips at all.
        Dusty(e, (int)(9 * size), 0.7f * size, 2.6f * size);
        e.Matter("chip", Stone, 1).Burst((int)(8 * size), new Spread(0.4f, 0.8f), new Spread(0.08f, 0.16f) * size)
            .Up(new Spread(2, 4), 50, 0.4f * size).Falling(10).Turning(new Spread(-400, 400));
    }

    /// <summary>Light from the ground up to the sky.</summary>
    private static void Pillar(EffectBuilder e, Color color)
    {
        Ring(e, color, 3.4f, 0.7f);
        // A height of 2.2 is a little less than half of 4.6, so that the beam begins just below
        // its origin and shows no lower edge.
        e.Shine("beam", color).Burst(1, 1.1f, 4.6f).At(2.2f).Growing(0.9f, 1);
        e.Shine("rim", color).Burst(2, 1, 2).Flat().At(0.3f).Growing(1, 0.5f);
        e.Shine("star", White, 1).Stream(24, new Spread(0.6f, 1.1f), new Spread(0.1f, 0.24f), 0.9f)
            .Up(new Spread(1.4f, 3.4f), 2, 0.8f);
    }

    /// <summary>
    /// The colour stands for the quality and has to match that of Booty: 30031 belongs to 30041,
    /// 30032 to 30042 and 30033 to 30043.
    /// </summary>
    private static void Tail(EffectBuilder e, Color color)
    {
        e.Shine("glow", color).Lasting(0.45f);
        e.Trail(color, 0.12f, 0.4f);
    }

    private static void Booty(EffectBuilder e, Color color)
    {
        // The parts are pulses and a stream because a drop may lie for a long time. The ring and
        // the beam share the period of 1.6 and so breathe together.
        e.Shine("ring", color).Pulse(1.6f, 1).Flat().At(0.05f).Growing(0.7f, 1);
        e.Shine("beam", color.Faded(0.6f), 1).Pulse(1.6f, 1.5f).At(0.6f);
        e.Shine("star", White, 1).Stream(3, 0.7f, 0.16f).Up(0.7f, 0, 0.3f);
    }

    private static void Warning(EffectBuilder e, string edge, string body)
    {
        // A size of 2 makes a circle with a radius of one unit. If edge and body are the same
        // picture, as with the sector, the edge is drawn at 0.3 instead of 0.7, so that the
        // filling at 0.5 stands out against it.
        e.Matter(edge, Blood.Faded(edge == body ? 0.3f : 0.7f)).Burst(1, 1, 2).Flat().At(0.06f);
        // The filling grows in a straight line from 0.05 to its full size over its life of one
        // second, so it is about half as wide after half a second and meets the edge when the hit
        // is due. It lies 0.01 below the edge.
        e.Matter(body, Ember.Faded(0.5f)).Burst(1, 1, 2).Flat().At(0.05f).SizeOverLife = KeyframeCurve.Line(0, 0.05f, 1, 1);
    }
}
