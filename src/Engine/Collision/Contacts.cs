namespace Engine;

/// <summary>One side of a contact, with the number of the report in which it began.</summary>
internal readonly record struct Contact(Collider Other, int Since);

/// <summary>
/// The pairs of touching colliders in which one is a trigger. Only colliders that have moved since the last frame are compared;
/// the others only cost time if they listen to "stay".
/// </summary>
internal static class Contacts
{
    private static readonly List<Collider> Moved = [];
    private static readonly List<Collider> Touching = [];
    private static readonly List<Collider> Overlapping = [];
    private static readonly List<(Collider Listener, Collider Other, ContactChange Change)> Reports = [];
    private static readonly List<(Collider Listener, Collider Other, ContactChange Change)> Entered = [];

    /// <summary>
    /// Exits of colliders that are hidden together, such as all entities during a story. They are only reported if the colliders
    /// no longer touch when they are shown again.
    /// </summary>
    private static readonly List<(Collider Listener, Collider Other)> HiddenTogether = [];
    private static int round;
    private static int comparison;

    public static void Recheck(Collider collider)
    {
        if (collider.IsMoved || !collider.IsRunning) return;
        collider.IsMoved = true;
        Moved.Add(collider);
    }

    /// <summary>Reports the exit of a collider to all that touched it, before it is removed.</summary>
    public static void Leave(Collider collider)
    {
        while (collider.Touches.Count > 0) Separate(collider, collider.Touches[^1].Other);
    }

    /// <summary>Called once a frame: reports exits, then "stay" for older contacts, then new contacts.</summary>
    public static void Report()
    {
        Collisions.RefreshMoved();
        round++;
        foreach (var collider in Moved)
        {
            collider.IsMoved = false;
            if (collider.IsRunning) Compare(collider);
        }
        Moved.Clear();
        AddExitsOfHidden();
        AddStays();
        Reports.AddRange(Entered);
        Entered.Clear();
        // Handlers may add, move or destroy colliders. Exits that follow are reported in this frame, all else in the next one.
        for (var i = 0; i < Reports.Count; i++)
        {
            var (listener, other, change) = Reports[i];
            if (change != ContactChange.Stay && AreHidden(listener, other))
            {
                // A handler may have hidden them before their "enter" was reported: the two events then cancel each other.
                if (!HiddenTogether.Remove((listener, other))) HiddenTogether.Add((listener, other));
                continue;
            }
            listener.Object.ForEachComponent((change, other), static (component, contact) =>
            {
                if (component.Kind.ReceivesContacts) component.ReportContact(contact.change, contact.other);
            });
        }
        Reports.Clear();
    }

    public static void Reset()
    {
        Moved.Clear();
        Touching.Clear();
        Reports.Clear();
        Entered.Clear();
        HiddenTogether.Clear();
    }

    private static void Compare(Collider collider)
    {
        comparison++;
        FindOverlapping(collider);
        for (var i = collider.Touches.Count - 1; i >= 0; i--)
        {
            var other = collider.Touches[i].Other;
            if (other.Comparison == comparison) other.Comparison = 0;
            else Separate(collider, other);
        }
        // Contacts that existed before have lost their mark above.
        foreach (var other in Overlapping)
            if (other.Comparison == comparison) Meet(collider, other);
        Overlapping.Clear();
    }

    private static void FindOverlapping(Collider collider)
    {
        var layers = Layers.MaskOfMet(collider.Object.Layer);
        foreach (var part in collider.Parts)
        {
            if (!part.IsInTree) continue;
            foreach (var near in Collisions.Find(part.Bounds, layers, solids: collider.IsTrigger, triggers: true))
            {
                var other = near.Owner;
                if (other.Comparison == comparison || other.Object == collider.Object || !part.Overlaps(near)) continue;
                other.Comparison = comparison;
                Overlapping.Add(other);
            }
        }
    }

    private static void Meet(Collider a, Collider b)
    {
        Add(a, b);
        Add(b, a);

        static void Add(Collider collider, Collider other)
        {
            collider.Touches.Add(new Contact(other, round));
            if (collider.Object.ReceivesContacts) Entered.Add((collider, other, ContactChange.Enter));
            if (collider.IsTouching) return;
            collider.IsTouching = true;
            Touching.Add(collider);
        }
    }

    private static void Separate(Collider a, Collider b)
    {
        Remove(a, b);
        Remove(b, a);

        static void Remove(Collider collider, Collider other)
        {
            var touches = collider.Touches;
            var at = touches.Count - 1;
            while (touches[at].Other != other) at--;
            touches[at] = touches[^1];
            touches.RemoveAt(touches.Count - 1);
            if (collider.Object.ReceivesContacts) Reports.Add((collider, other, ContactChange.Exit));
        }
    }

    private static void AddExitsOfHidden()
    {
        for (var i = HiddenTogether.Count - 1; i >= 0; i--)
        {
            var (listener, other) = HiddenTogether[i];
            if (AreHidden(listener, other)) continue;
            HiddenTogether.RemoveAt(i);
            if (!Entered.Remove((listener, other, ContactChange.Enter))) Reports.Add((listener, other, ContactChange.Exit));
        }
    }

    private static bool AreHidden(Collider a, Collider b) => IsHidden(a) && IsHidden(b);

    /// <summary>Whether only a parent hides the collider. The object of a removed entity is switched off itself.</summary>
    private static bool IsHidden(Collider collider) =>
        collider is { IsRunning: false, Enabled: true, IsDestroyed: false, Object.Active: true };

    private static void AddStays()
    {
        for (var i = Touching.Count - 1; i >= 0; i--)
        {
            var collider = Touching[i];
            if (collider.Touches.Count == 0)
            {
                collider.IsTouching = false;
                Touching[i] = Touching[^1];
                Touching.RemoveAt(Touching.Count - 1);
            }
            else if (collider.Object.ReceivesStays)
            {
                foreach (var (other, since) in collider.Touches)
                    if (since != round) Reports.Add((collider, other, ContactChange.Stay));
            }
        }
    }
}
