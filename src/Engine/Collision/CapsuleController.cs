using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>
/// Moves its object through the world as an upright capsule: it slides along obstacles and climbs small steps. Setting the
/// object's position moves it there without a check.
/// </summary>
public sealed partial class CapsuleController : CapsuleCollider
{
    private const int MostSlides = 4;
    private const int MostPushes = 2;
    private const float Skin = 0.01f;
    private const float ShortestMove = 1e-5f;

    /// <summary>The share that a step has in what stops a move; less is rounding at a wall.</summary>
    private const float LeastStopped = 0.05f;

    /// <summary>The sine of the flattest angle at which a capsule is led onto a step.</summary>
    private const float LeastSlant = 0.5f;

    /// <summary>The sine of the flattest angle between two sides; less is rounding at a single one.</summary>
    private const float LeastCorner = 0.1f;

    /// <summary>
    /// A collider that overlaps the capsule by this much or less only touches it, as the ground nearly always does.
    /// </summary>
    private const float Touch = 1e-4f;

    /// <summary>A capsule without any width would fall between two triangles of the ground.</summary>
    private const float LeastRadius = 0.0005f;

    /// <summary>How far a capsule can be pushed out of others before the obstacles around it are collected again.</summary>
    private const float Margin = 0.2f;

    /// <summary>The colliders near the present move.</summary>
    private static readonly List<ColliderPart> Obstacles = [];

    private Solid capsule;
    private float steepest;

    /// <summary>How far other capsules can still push this one aside during the present move.</summary>
    private float pushLeft;

    /// <summary>The position at which the obstacles were collected.</summary>
    private Vector3 surveyed;

    /// <summary>While it is pushed aside, only walls stop it, so that a crowd separates over several frames.</summary>
    private bool passesOthers;

    /// <summary>Whether the obstacle of the present move may be a step. Other capsules are never climbed.</summary>
    private bool mayClimb;

    /// <summary>The highest step that is climbed while walking.</summary>
    [Stored] public float StepHeight { get; set; } = 0.3f;

    /// <summary>The steepest ground that can be walked on, in degrees; steeper ground is a wall.</summary>
    [Stored] public float SlopeLimit { get; set; } = 45;

    /// <summary>
    /// How fast other capsules push this one aside, in units per second. At first there is no limit: after one move it is free.
    /// </summary>
    public float PushSpeed { get; set; } = float.PositiveInfinity;

    /// <summary>Whether the last move ended inside another capsule, because of the limit.</summary>
    public bool IsStillInside { get; private set; }

    public CollisionSides LastTouched { get; private set; }

    /// <summary>Moves as far as possible. A disabled controller doesn't move.</summary>
    public CollisionSides Move(Vector3 motion)
    {
        (LastTouched, IsStillInside) = (CollisionSides.None, false);
        var start = Object.PointToWorld(Centre);
        if (!IsRunning || !float.IsFinite((motion + start).LengthSquared())) return LastTouched;
        capsule = Solid.Capsule(Math.Max(WorldRadius, LeastRadius), WorldHalfLength);
        steepest = MathF.Cos(SlopeLimit * Space.DegreesToRadians);
        pushLeft = float.IsFinite(PushSpeed) ? PushSpeed * Clock.FrameTime : float.PositiveInfinity;
        FindObstacles(start, motion);
        var at = PushOut(start);
        if (surveyed != start || IsBeyondSurvey(at)) FindObstacles(at, motion);
        var level = new Vector3(motion.X, 0, motion.Z);
        var touched = CollisionSides.None;
        if (level.LengthSquared() > ShortestMove * ShortestMove) at = Walk(at, level, ref touched);
        if (Math.Abs(motion.Y) > ShortestMove)
        {
            var vertical = CollisionSides.None;
            at = Slide(at, new Vector3(0, motion.Y, 0), ref vertical);
            // The edge of a step from which the capsule slips to the ground is no wall.
            touched |= (vertical & CollisionSides.Below) != 0 ? CollisionSides.Below : vertical;
        }
        if (at != start) Object.Position += at - start;
        return LastTouched = touched;
    }

    private void FindObstacles(Vector3 at, Vector3 motion)
    {
        Collisions.RefreshMoved();
        Obstacles.Clear();
        surveyed = at;
        var bounds = capsule.BoundsAt(at, Quaternion.Identity);
        // Sliding changes the direction, but never makes the way longer. Climbing does, by less than the radius.
        var reach = new Vector3(motion.Length() + 2 * Skin + Math.Max(Margin, WorldRadius));
        reach.Y += Math.Max(StepHeight, 0);
        bounds = new Bounds(bounds.Min - reach, bounds.Max + reach);
        foreach (var part in Collisions.Find(bounds, Layers.MaskOfBlocking(Object.Layer), solids: true, triggers: false))
            if (part.Owner != this && part.Owner.Object != Object) Obstacles.Add(part);
    }

    private bool IsBeyondSurvey(Vector3 at) => Vector3.DistanceSquared(at, surveyed) > Margin * Margin;

    /// <summary>Moves along the ground; if a low step ends the move, it is repeated from above the step.</summary>
    private Vector3 Walk(Vector3 from, Vector3 motion, ref CollisionSides touched)
    {
        var sides = CollisionSides.None;
        mayClimb = false;
        var plain = Slide(from, motion, ref sides);
        if ((sides & CollisionSides.Sides) != 0 && mayClimb && StepHeight > 0
            && Climb(from, motion, plain, out var onStep, ref touched)) return onStep;
        touched |= sides;
        return plain;
    }

    /// <summary>False if the move that ended at `plain` wasn't stopped by a step.</summary>
    private bool Climb(Vector3 from, Vector3 motion, Vector3 plain, out Vector3 onStep, ref CollisionSides touched)
    {
        var (ignored, raisedSides, landed) = (CollisionSides.None, CollisionSides.None, CollisionSides.None);
        var raised = Slide(from, new Vector3(0, StepHeight, 0), ref ignored);
        onStep = Slide(raised, motion, ref raisedSides);
        // What the step takes away from the move. Walls are as much in the way above the step.
        var stopped = (onStep - raised - (plain - from)) with { Y = 0 };
        if (stopped.Length() < LeastStopped * ((from + motion - plain) with { Y = 0 }).Length()) return false;
        onStep = Slide(onStep, OntoStep(plain, stopped), ref ignored);
        var lift = raised.Y - from.Y;
        onStep = Slide(onStep, new Vector3(0, -lift - Skin, 0), ref landed);
        var plainWay = Vector3.Dot(plain - from, motion);
        var stepWay = Vector3.Dot(onStep - from, motion);
        var (climbs, gains) = (onStep.Y - from.Y >= 2 * Skin, stepWay > plainWay + Skin * motion.Length());
        if ((landed & CollisionSides.Below) == 0 || !(climbs || gains)) return false;
        touched |= raisedSides;
        // A step that the capsule only grazes isn't climbed, but it is no wall either.
        if (climbs && gains) touched |= CollisionSides.Below;
        else onStep = plain;
        return true;
    }

    /// <summary>
    /// The way that is still missing: however short the frame is, the rounded foot must get so far onto the step that it doesn't
    /// slip off the edge.
    /// </summary>
    private Vector3 OntoStep(Vector3 before, Vector3 stopped)
    {
        var least = WorldRadius * (1 - MathF.Sqrt(1 - steepest * steepest)) + 2 * Skin;
        var direction = stopped.Normalized();
        // A wall may lead the capsule across the edge at a slant, which makes the way longer.
        if (Sweep(before, direction, least, out _, out var outward))
            least /= Math.Max(-Vector3.Dot(direction, (outward with { Y = 0 }).Normalized()), LeastSlant);
        return direction * Math.Max(least - stopped.Length(), 0);
    }

    private Vector3 Slide(Vector3 at, Vector3 motion, ref CollisionSides touched)
    {
        var (first, wanted) = (Vector3.Zero, motion);
        for (var i = 0; i < MostSlides; i++)
        {
            var length = motion.Length();
            if (length < ShortestMove) break;
            var direction = motion / length;
            if (!Sweep(at, direction, length + Skin, out var distance, out var normal))
            {
                at += motion;
                break;
            }
            // Keep the skin's distance, however flat the angle to the obstacle is.
            var free = Math.Clamp(distance + Skin / Math.Min(Vector3.Dot(direction, normal), -1e-4f), 0, length);
            at += direction * free;
            if (normal.Y > steepest) touched |= CollisionSides.Below;
            else if (normal.Y < -steepest) touched |= CollisionSides.Above;
            else touched |= CollisionSides.Sides;
            // A fall ends on walkable ground. Walking against a wall or a steep slope doesn't lift the capsule.
            if (wanted is { X: 0, Z: 0 } && Math.Abs(normal.Y) > steepest) break;
            if (motion.Y == 0 && normal.Y < steepest) normal = new Vector3(normal.X, 0, normal.Z).Normalized();
            motion = direction * (length - free);
            motion -= normal * Math.Min(Vector3.Dot(motion, normal), 0);
            // In a corner, the second wall must not push the capsule back into the first one.
            if (first != Vector3.Zero && Vector3.Dot(motion, first) < 0)
            {
                if (wanted is { X: 0, Y: < 0, Z: 0 } && AreHolding(first, normal))
                {
                    touched |= CollisionSides.Below;
                    break;
                }
                var edge = Vector3.Cross(first, normal).Normalized();
                motion = edge * Vector3.Dot(motion, edge);
            }
            // Where a gap narrows, two obstacles would push the capsule back and forth.
            if (Vector3.Dot(motion, wanted) <= 0) break;
            first = normal;
        }
        return at;
    }

    /// <summary>
    /// Whether a falling capsule is held up by two sides, each of which is too steep to stand on, as in a gap between two steps.
    /// </summary>
    private bool AreHolding(Vector3 one, Vector3 other)
    {
        var along = Vector3.Cross(one, other);
        return along.Length() > LeastCorner && Math.Abs(along.Y) < along.Length() * MathF.Sqrt(1 - steepest * steepest);
    }

    private bool Sweep(Vector3 at, Vector3 direction, float length, out float distance, out Vector3 normal)
    {
        (distance, normal) = (length, Vector3.Zero);
        var bounds = CoreAt(at);
        var way = bounds.With(new Bounds(bounds.Min + direction * length, bounds.Max + direction * length));
        var hit = false;
        foreach (var part in Obstacles)
        {
            if (!way.Overlaps(part.Bounds) || (passesOthers && part.Solid.IsCapsule)) continue;
            if (!Meets(at, direction, part, out var free, out var outward) || free > distance) continue;
            // Without a direction from the sweep, the capsule touches already: only a movement deeper into the collider is
            // stopped.
            if (outward == Vector3.Zero && Depth(at + direction * Skin, part, out outward) == 0) continue;
            if (Vector3.Dot(outward, direction) > -1e-4f) continue;
            (distance, normal, hit) = (free, outward, true);
            mayClimb |= !part.Solid.IsCapsule;
        }
        return hit;
    }

    /// <summary>
    /// Moves the capsule out of colliders that it was placed in or pushed into, but never through a wall. Other capsules push it
    /// aside, but never into a wall.
    /// </summary>
    private Vector3 PushOut(Vector3 at) => PushOut(PushOut(at, ofOthers: true), ofOthers: false);

    private Vector3 PushOut(Vector3 at, bool ofOthers)
    {
        for (var i = 0; i < (ofOthers ? MostPushes : MostSlides); i++)
        {
            var bounds = CoreAt(at);
            var (deepest, way) = (Touch, Vector3.Zero);
            foreach (var part in Obstacles)
            {
                if (part.Solid.IsCapsule != ofOthers || !bounds.Overlaps(part.Bounds)) continue;
                var depth = Solid.AreCapsules(capsule, part.Solid, out var sum)
                    ? sum.LevelDepth(at - part.Position, out var outward)
                    : Depth(at, part, out outward);
                if (depth > deepest) (deepest, way) = (depth, outward * (depth + Skin * 0.5f));
            }
            if (way == Vector3.Zero) break;
            if (ofOthers && way.Length() is var length)
            {
                IsStillInside |= length > pushLeft;
                way *= Math.Min(pushLeft / length, 1);
                pushLeft = Math.Max(pushLeft - length, 0);
            }
            // A capsule that lands on another one, or in a closing gate, is pushed far, and there may be a wall on the way.
            if (IsBeyondSurvey(at + way)) FindObstacles(at, way);
            var isFar = way.LengthSquared() > Margin * Margin;
            var ignored = CollisionSides.None;
            passesOthers = ofOthers;
            at = ofOthers || isFar ? Slide(at, way, ref ignored) : at + way;
            passesOthers = false;
        }
        return at;
    }

    /// <summary>The capsule's box, reduced so that colliders that merely touch are excluded.</summary>
    private Bounds CoreAt(Vector3 at)
    {
        var bounds = capsule.BoundsAt(at, Quaternion.Identity);
        return new Bounds(bounds.Min + new Vector3(Touch), bounds.Max - new Vector3(Touch));
    }

    /// <summary>Whether a move meets the part. If they touch already, `free` is 0 and `outward` zero.</summary>
    private bool Meets(Vector3 at, Vector3 direction, ColliderPart part, out float free, out Vector3 outward)
    {
        if (Solid.AreCapsules(capsule, part.Solid, out var sum))
        {
            if (sum.Depth(at - part.Position, out _) == 0) return sum.Sweep(at - part.Position, direction, out free, out outward);
            (free, outward) = (0, Vector3.Zero);
            return true;
        }
        var meets = NarrowPhase.Sweep(capsule, part.Solid, JQuaternion.Identity, part.Rotation.ToJQuaternion(), at.ToJVector(),
            part.Position.ToJVector(), direction.ToJVector(), JVector.Zero, out _, out _, out var away, out free);
        outward = -away.ToVector3();
        return meets;
    }

    /// <summary>How deep the capsule is in the part at a position (0 if outside), and the shortest way out.</summary>
    private float Depth(Vector3 at, ColliderPart part, out Vector3 outward)
    {
        if (Solid.AreCapsules(capsule, part.Solid, out var sum)) return sum.Depth(at - part.Position, out outward);
        var hit = NarrowPhase.Collision(capsule, part.Solid, JQuaternion.Identity, part.Rotation.ToJQuaternion(), at.ToJVector(),
            part.Position.ToJVector(), out _, out _, out var normal, out var depth);
        outward = -normal.ToVector3();
        return hit ? Math.Max(depth, 0) : 0;
    }
}
