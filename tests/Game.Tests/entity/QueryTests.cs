/*
 * Places forty entities at random and compares the searches of EntityManager with simple filters
 * over the same array. Each round draws a new place, direction, distances and masks, runs one
 * search after another into the shared list, and lets Compare check and empty it. Hittable,
 * IsInMask and the local functions state the expected rules independently, so a changed search
 * rule must be changed here too.
 */
namespace Game.Tests.Entities;

/// <summary>Searches among entities of all camps, sizes and states, compared with the plainest way to search.</summary>
public sealed class QueryTests : FieldTest
{
    private const int Crowd = 40, Rounds = 300;

    /// <summary>
    /// The fixed seed repeats the same draws in every run; one more or one fewer draw shifts all
    /// that follow.
    /// </summary>
    private readonly Random random = new(7);
    private readonly List<EntityTargetData> found = [];
    private readonly EntityBase[] all;

    public QueryTests()
    {
        // Ten of the forty are players, and five of those are enemies.
        all = [.. Enumerable.Range(0, Crowd)
            .Select(i => i % 4 == 0 ? AddPlayer(i + 2, i % 8 == 0) : AddMonster(Sprout, default, i % 3 == 0 ? 2 : 4))];
        foreach (var entity in all)
        {
            entity.position = Point();
            entity.forward = Direction();
            entity.entityData.boxSize = new Vector3(random.NextSingle() * 3);
            // A single bit, 1, 2, 4 or 8, for the search among the dead to filter by.
            entity.power = 1 << random.Next(4);
        }
        // Six entities are dead, and one of these can still be hit.
        foreach (var dead in all[..6])
        {
            dead.Kill();
            if (!dead.IsRegistered) continue;
            // An entity dies only once, so its death is reset before it is killed again with a row
            // that keeps the corpse.
            dead.DeathCtrl.OnReset();
            dead.entityData.dieConfId = 103;
            dead.Kill();
        }
        all[1].DeathCtrl.ChangeDieHp(100);
        Assert.Contains(all, static entity => entity is { IsDead: true, IsRegistered: true });
    }

    [Fact]
    public void Each_search_finds_the_same_entities_as_a_plain_one()
    {
        for (var round = 0; round < Rounds; round++)
        {
            // The lower limit runs from -1 to 5 and may exceed the upper one, in which case
            // nothing may be found.
            var (from, to, self) = (random.NextSingle() * 6 - 1, random.NextSingle() * 12, all[random.Next(Crowd)]);
            var (place, facing, angle, width) = (Point(), Direction(), random.NextSingle() * 360, random.NextSingle() * 6);
            // From -1 for all camps, through 0 for none, to 7 for self (1), friends (2) and
            // enemies (4) together.
            var camps = random.Next(-1, 8);
            var kinds = random.Next(3) == 0 ? Constants.AttackableEntityTypeMask : random.Next(2) == 0 ? -1 : 1 << 7;
            var (gid, camp, entities) = (self.gid, self.camp, EntityManager.Instance);

            entities.GetEntityListInRange(found, place, gid, camp, from, to, camps, kinds);
            // This search measures to the centre of an entity; those below widen their limits by
            // its box radius.
            Compare((e, d) => Hittable(e) && d >= from && d <= to);
            entities.GetEntityListInCircle(found, gid, camp, place, from, to, -1, 0, camps, kinds);
            Compare((e, d) => Hittable(e) && d >= from - e.boxRadius && d <= to + e.boxRadius);
            entities.GetEntityListInSphere(found, gid, camp, place, to, camps, kinds);
            // Only here does height count towards the distance.
            Compare((e, _) => Hittable(e) && Vector3.Distance(e.position, place) <= to + e.boxRadius);
            entities.GetEntityListInSector(found, gid, camp, place, facing, angle, from, to, 0, 1, camps, kinds);
            Compare((e, d) => Hittable(e) && d >= from - e.boxRadius && d <= to + e.boxRadius && AngleTo(e) <= angle / 2);
            entities.GetEntityListInRectangle(found, gid, camp, place, facing, width, from, to, 1, 2, camps, kinds);
            Compare((e, d) =>
            {
                // Splits the distance into parts across and along the facing: 5 units at about 37
                // degrees are 3 aside and 4 ahead. The angle is at most 180, so aside is never
                // negative and covers both sides.
                var (aside, ahead) = Math.SinCos(AngleTo(e) * Math.PI / 180);
                return Hittable(e) && aside * d <= width / 2 + e.boxRadius
                    && ahead * d <= to + e.boxRadius && ahead * d >= from - e.boxRadius;
            });
            entities.GetDieEntityListInRange(found, place, gid, camp, from, to, camps, 5);
            // The search among the dead takes no kinds, and IsSought reads this variable when it
            // is called. The mask 5 lets through powers 1 and 4.
            kinds = -1;
            Compare((e, d) => e.IsDead && (e.power & 5) == e.power && d >= from - e.boxRadius && d <= to + e.boxRadius);

            var any = entities.GetNearestEntity(out var nearest, place, gid, camp, from, camps, -1);
            // The dead are left out even if they can still be hit.
            var best = all.Where(e => IsSought(e) && !e.IsDead && DistanceTo(e) <= from).OrderBy(DistanceTo).FirstOrDefault();
            Assert.Equal((best is not null, best), (any, nearest.entity));

            void Compare(Func<EntityBase, double, bool> holds)
            {
                // Sorting makes the order irrelevant, while an entity found twice still fails.
                Assert.Equal(all.Where(e => IsSought(e) && holds(e, DistanceTo(e))).Select(static e => e.gid).Order(),
                    found.Select(static f => f.entity.gid).Order());
                found.Clear();
            }

            bool IsSought(EntityBase e) => e is { IsRegistered: true, canBeFind: true } && IsInMask(camps, gid, camp, e)
                && (kinds == -1 || (kinds >> (int)e.entityType & 1) == 1);

            double DistanceTo(EntityBase e) =>
                Vector2.Distance(new Vector2(e.position.X, e.position.Z), new Vector2(place.X, place.Z));

            double AngleTo(EntityBase e)
            {
                var way = (e.position - place) with { Y = 0 };
                // A zero vector has no direction to normalize.
                if (way.Length() < 1e-5) return 0;
                var cosine = Vector3.Dot(Vector3.Normalize(facing), Vector3.Normalize(way));
                // Rounding can push the cosine just past 1, where Acos gives NaN.
                return Math.Acos(Math.Clamp(cosine, -1, 1)) * 180 / Math.PI;
            }
        }
    }

    /// <summary>
    /// The gids are always 1 and 2, so the last case fails as Self in spite of equal camps.
    /// </summary>
    [Theory]
    [InlineData(EntityCampMask.Friend, 1, 2, true)]
    [InlineData(EntityCampMask.Enemy, 1, 4, true)]
    [InlineData(EntityCampMask.Friend, 4, 4, true)]
    [InlineData(EntityCampMask.Friend, 0, 4, true)]
    [InlineData(EntityCampMask.Self, 1, 1, false)]
    public void The_camps_decide_who_is_a_friend_or_an_enemy(int mask, int self, int other, bool isInMask) =>
        Assert.Equal(isInMask, EntityManager.IsTargetCamp(mask, 1, self, 2, other));

    [Fact]
    public void A_search_adds_to_the_list_and_finds_nothing_if_its_heights_exclude_the_ground()
    {
        var entities = EntityManager.Instance;
        Assert.True(entities.GetEntityListInCircle(found, 0, 1, default, 0, 99, 0, 2, -1, -1));
        var count = found.Count;
        // The entities stand at heights from 0 to 2, yet a band from 0.5 finds none, so their own
        // height does not matter here.
        Assert.False(entities.GetEntityListInCircle(found, 0, 1, default, 0, 99, 0.5f, 2, -1, -1));
        Assert.False(entities.GetEntityListInRange(found, new Vector3(500, 0, 0), 0, 1, 0, 1, -1, -1));
        Assert.Equal(count, found.Count);
        Assert.Equal(0, GarbageOf(() =>
        {
            // Clear keeps the list's capacity, so filling it again needs no memory.
            found.Clear();
            entities.GetEntityListInCircle(found, 0, 1, default, 0, 99, 0, 2, -1, -1);
        }));
    }

    private static bool Hittable(EntityBase entity) => !entity.IsDead || entity.canBeDieAttack;

    /// <summary>Camps 1 and 2 are enemies of camp 4. An entity without a camp is everyone's friend.</summary>
    private static bool IsInMask(int mask, long gid, int camp, EntityBase other)
    {
        var isEnemy = camp != other.camp && (camp == 4 || other.camp == 4) && camp * other.camp != 0;
        // The gid is checked first, so an entity is itself, never its own friend.
        return mask == -1 || (mask & (other.gid == gid ? 1 : isEnemy ? 4 : 2)) != 0;
    }

    private Vector3 Point() => new(random.NextSingle() * 16 - 8, random.NextSingle() * 2, random.NextSingle() * 16 - 8);

    /// <summary>
    /// A unit vector along the ground, matching AngleTo, which ignores height.
    /// </summary>
    private Vector3 Direction()
    {
        var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        return new Vector3(sin, 0, cos);
    }
}
