/*
 * Tests the incremental drawing of a canvas with random changes. In each run ChangeSomething
 * alters a growing tree of elements, and a frame is stepped after every four changes. Describe
 * then turns the drawing into text, the canvas is switched off and on to be drawn anew, and both
 * descriptions must agree. The list of objects and the random sequence are shared by the methods,
 * so an additional random call in one of them changes what happens afterwards.
 */
using System.Numerics;

namespace Engine.Tests.Ui;

/// <summary>A canvas that is updated change by change must look like one that is drawn from scratch.</summary>
public sealed class PictureTests : UiTest
{
    /// <summary>
    /// The fixed seed makes a failure repeatable. The sequence runs on through all runs and is not
    /// restarted for each.
    /// </summary>
    private readonly Random random = new(7);
    private readonly Sprite sprite = new(new Texture(20, 20, null)) { Border = new Vector4(3) };
    /// <summary>
    /// The objects that may be changed or become parents. The canvas is put in first and is never
    /// changed itself, so the list is not empty when one is picked.
    /// </summary>
    private readonly List<SceneObject> all = [];

    [Fact]
    public void Many_changes_lead_to_the_same_picture_as_a_fresh_start()
    {
        for (var run = 0; run < 60; run++)
        {
            all.Add(Canvas.Object);
            for (var step = 0; step < 60; step++)
            {
                for (var i = 0; i < 4; i++) ChangeSomething();
                StepFrames(1);
            }
            // The description must be taken before the canvas is switched off. A frame has to pass
            // while it is inactive, or the switch would go unnoticed.
            var kept = Describe();
            Canvas.Object.Active = false;
            StepFrames(1);
            Canvas.Object.Active = true;
            StepFrames(1);
            Assert.Equal(Describe(), kept);
            foreach (var child in Canvas.Object.Children.ToArray()) child.Destroy();
            all.Clear();
            StepFrames(1);
        }
        Assert.Empty(LoggedErrors);
    }

    private void ChangeSomething()
    {
        // An object can be destroyed by an earlier change, directly or with its parent, and must
        // not be picked again.
        all.RemoveAll(static o => o.IsDestroyed);
        var at = all[random.Next(all.Count)];
        // Below three entries an element is always added, then in one of four calls until there
        // are 40. The new one becomes a child of the picked object, which is then changed, too,
        // unless it is the canvas.
        if (all.Count < 3 || (all.Count < 40 && random.Next(4) == 0)) all.Add(AddElement(at));
        if (at == Canvas.Object) return;
        switch (random.Next(15))
        {
            case 0: at.Active = !at.Active; break;
            case 1: at.Rect!.AnchoredPosition = Somewhere(); break;
            case 2: at.Rect!.SizeOffset = Vector2.Abs(Somewhere()); break;
            // AddElement gives each element a text or an image, so there is a graphic to find. The
            // alpha is 0, 0.5 or 1.
            case 3: at.Get<UiGraphic>()!.Color = new Color(random.NextSingle(), 1, 1, random.Next(3) / 2f); break;
            case 4: at.Get<UiGraphic>()!.Enabled ^= true; break;
            case 5: at.LocalAngles = new Vector3(0, 0, random.Next(4) * 30); break;
            // The base class sets up a camera that sees depths from -999 to 2000, so 100000 takes
            // the element out of its sight.
            case 6: at.LocalPosition = at.LocalPosition with { Z = random.Next(2) * 100000 }; break;
            case 7: at.SiblingIndex = random.Next(5); break;
            // An object must not move into its own subtree, which would close a loop. If the guard
            // fails, nothing is changed.
            case 8 when all[random.Next(all.Count)] is var to && !to.IsInside(at): at.SetParent(to, random.Next(2) == 0); break;
            case 9: at.GetOrAdd<UiRectMask>().Enabled = random.Next(2) == 0; break;
            case 10: at.GetOrAdd<UiMask>().Enabled = random.Next(2) == 0; break;
            case 11: at.GetOrAdd<UiGroup>().Alpha = random.Next(4) / 3f; break;
            // The left side is evaluated from left to right, so GetOrAdd has made the canvas
            // before Get looks for it.
            case 12:
                (at.GetOrAdd<Canvas>().HasOwnOrder, at.Get<Canvas>()!.Enabled) = (random.Next(2) == 0, random.Next(4) > 0);
                break;
            // Copies are not entered in the list, so they do not count towards the limit of 40 and
            // change only through their parents.
            case 13: at.Copy(at.Parent); break;
            case 14 when random.Next(3) == 0: at.Destroy(); break;
        }
    }

    private SceneObject AddElement(SceneObject parent)
    {
        var element = new SceneObject("element", parent);
        element.Add<UiRect>().SizeOffset = Vector2.Abs(Somewhere());
        element.Rect!.AnchoredPosition = Somewhere();
        if (random.Next(2) == 0) element.Add<UiText>().Text = new string('字', random.Next(9));
        else element.Add<UiImage>().Sprite = sprite;
        return element;
    }

    private Vector2 Somewhere() => new(random.Next(-200, 200), random.Next(-200, 200));

    /// <summary>All drawn corners, sorted, since elements that do not touch may be drawn in any order.</summary>
    private static string Describe()
    {
        var lines = new List<string>();
        foreach (var canvas in World.FindAll<Canvas>())
        {
            if (!canvas.DrawsItself) continue;
            foreach (var batch in canvas.Drawing.Batches)
            {
                // Going through the indices counts just the corners that are really drawn, and
                // counts shared ones repeatedly. Where a corner is stored does not matter.
                foreach (var index in canvas.Drawing.Indices.AsSpan(batch.FirstIndex, batch.IndexCount))
                {
                    var corner = canvas.Drawing.Vertices[index];
                    // Rounding hides tiny differences between a position that was updated and one
                    // that was computed anew.
                    lines.Add($"{batch.Mask} {batch.MaskLevel} {corner.Position:F1} {corner.Uv:F3} {corner.Color:X}");
                }
            }
        }
        lines.Sort(StringComparer.Ordinal);
        return string.Join('\n', lines);
    }
}
