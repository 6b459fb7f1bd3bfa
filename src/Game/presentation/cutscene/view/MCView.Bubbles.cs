/*
 * Shows speech bubbles that follow story characters for BubbleSeconds each. PlayHudDialog copies
 * the hud template, hides what hangs at the speaker's head point and adds an entry to the bubbles
 * list. PlaceBubbles runs on World.ThingsMoved while the view is enabled, and moves or removes the
 * entries; OnDisable removes those that are left. Init must have set hud, player and uiCamera
 * before the first bubble.
 */
using Chat;
using Lui;

namespace DAruviva;

/// <summary>Speech bubbles over a story's characters.</summary>
public sealed partial class MCView
{
    private const float BubbleSeconds = 3;
    private const float BubbleMargins = 16;
    private const string HeadPoint = "Point1";
    private const int BubbleFont = 22;

    private readonly List<Bubble> bubbles = [];
    private SceneObject hud = null!;

    /// <summary>
    /// Hidden lists only what this bubble itself switched off, so that Remove doesn't show things
    /// that were already off before. End is on the scale of Clock.RealTime.
    /// </summary>
    private sealed record Bubble(SceneObject Shown, SceneObject Anchor, List<SceneObject> Hidden, double End);

    public void PlayHudDialog(string text, SceneObject target)
    {
        var shown = hud.Copy(hud.Parent);
        shown.Active = true;
        // Without a head point the bubble follows the target itself, and nothing is hidden.
        var point = LastPoint(target);
        var bubble = new Bubble(shown, point ?? target, [], Clock.RealTime + BubbleSeconds);
        // Hide effects over the speaker's head, which would overlap the bubble.
        foreach (var thing in point is null ? [] : point.Children.ToArray())
        {
            if (!thing.Active) continue;
            thing.Active = false;
            bubble.Hidden.Add(thing);
        }
        var words = Write(shown.FindAnywhere("hudTxt")!, text);
        shown.Rect!.Size = shown.Rect.Size with { X = words.realLineWidth + BubbleMargins };
        bubbles.Add(bubble);
    }

    protected override void OnEnable() => World.ThingsMoved += PlaceBubbles;

    protected override void OnDisable()
    {
        World.ThingsMoved -= PlaceBubbles;
        foreach (var bubble in bubbles) Remove(bubble);
        bubbles.Clear();
    }

    /// <summary>
    /// Searches depth first from the last child backwards, and tests an object only after all below
    /// it, so the deepest match of the last branch wins.
    /// </summary>
    private static SceneObject? LastPoint(SceneObject below)
    {
        for (var i = below.ChildCount - 1; i >= 0; i--)
            if (LastPoint(below.Child(i)) is { } point) return point;
        return below.Name.Contains(HeadPoint, StringComparison.Ordinal) ? below : null;
    }

    /// <summary>The player's name is added as a separate piece, since the text's parser would read marks within it.</summary>
    private static LRichText Write(SceneObject place, string text)
    {
        var rich = place.GetOrAdd<LRichText>();
        var name = CityModel.Instance.SelfData?.name;
        // The name goes before each piece but the first. A text that starts with the placeholder
        // gives an empty first piece, which is skipped, and then the name. Without player data the
        // text stays whole, placeholder included.
        var pieces = name is null ? [text] : text.Split(NamePlace);
        for (var i = 0; i < pieces.Length; i++)
        {
            if (i > 0 && LxStringUtils.TryHexToColor(NameColor, out var color)) rich.insertText(name!, color, BubbleFont, "");
            if (pieces[i].Length == 0) continue;
            rich.InsertElements(ChatUtils.ParseContent(pieces[i]), Color.White, new Color(0, 1, 0), LuiHelper.outlineColor, "");
        }
        rich.reloadData();
        return rich;
    }

    private static void Remove(Bubble bubble)
    {
        bubble.Shown.Destroy();
        foreach (var thing in bubble.Hidden) thing.IfExists()?.Active = true;
    }

    private void PlaceBubbles()
    {
        // Runs backwards because RemoveAt shifts the entries behind the removed one.
        for (var i = bubbles.Count - 1; i >= 0; i--)
        {
            var bubble = bubbles[i];
            if (Clock.RealTime >= bubble.End || !bubble.Anchor.Exists())
            {
                bubbles.RemoveAt(i);
                Remove(bubble);
            }
            else if (player.mainCamera.IfExists() is { } camera)
            {
                // Goes through viewport fractions, since the story and the interface have separate
                // cameras. Without a main camera the bubble stays where it was.
                bubble.Shown.Position = uiCamera.ViewportToWorld(camera.WorldToViewport(bubble.Anchor.Position));
            }
        }
    }
}
