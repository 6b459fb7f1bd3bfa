namespace Engine;

/// <summary>Keeps at most one of its toggles on.</summary>
[ForScripts]
public sealed partial class UiToggleGroup : Component
{
    private readonly List<UiToggle> toggles = [];

    /// <summary>Whether a click can switch off the toggle that is on. Code always can, for example in reused rows.</summary>
    [Stored] public bool AllowsNone { get; set; }

    /// <summary>The toggle that is on.</summary>
    public UiToggle? Chosen => toggles.Find(static t => t.IsOn);

    internal void Join(UiToggle toggle)
    {
        if (!toggles.Contains(toggle)) toggles.Add(toggle);
        if (!toggle.IsOn) return;
        // Several may have been switched on while they were hidden; the last one counts.
        if (toggles.Exists(other => other.IsOn && other.SwitchedOnAt > toggle.SwitchedOnAt)) toggle.SetQuietly(false);
        else SwitchedOn(toggle, tells: false);
    }

    internal void Leave(UiToggle toggle) => toggles.Remove(toggle);

    internal void SwitchedOn(UiToggle toggle, bool tells)
    {
        // A listener may add or remove toggles, or switch on another one.
        for (var i = toggles.Count - 1; i >= 0 && toggle.IsOn; i = Math.Min(i, toggles.Count) - 1)
        {
            var other = toggles[i];
            if (other == toggle || !other.IsOn) continue;
            if (tells) other.IsOn = false;
            else other.SetQuietly(false);
        }
    }
}
