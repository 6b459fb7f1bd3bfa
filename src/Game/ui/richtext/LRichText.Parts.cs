/*
 * Turns the runs and inserted elements of a laid-out line into scene objects, which are pooled by
 * kind. `FreeAll` marks the pooled parts as unused, `Build` then takes a part for each run through
 * `Take`, and `HideFree` must come last to deactivate what nobody took. `Build` leaves the part in
 * the run's first element, where the layout finds it to set its position, and enters its data in
 * the map that `OnPointerClick` reads. Underlines come from the same pool as pictures.
 */
namespace Lui;

/// <summary>The objects that show a rich text. They are created when needed, then kept and reused.</summary>
public sealed partial class LRichText
{
    private const string RedPointSprite = "hongdian";

    private readonly List<LRichCacheElement> _cacheLabElements = [];
    private readonly List<LRichCacheElement> _cacheImgElements = [];
    private readonly List<LRichCacheElement> _cacheButtonElements = [];
    private readonly List<LRichCacheElement> _cacheFramAnimElements = [];

    private readonly List<LRichCacheElement>[] Caches;

    /// <summary>The data that a click on each object reports.</summary>
    private readonly Dictionary<SceneObject, string?> _objectDataMap = [];

    private bool wasLaidOut;

    /// <summary>
    /// Holds the same lists as the fields, so `FreeAll` and `HideFree` reach each pool. A new pool
    /// has to be added here, or its parts would stay in use and never be taken again.
    /// </summary>
    public LRichText() => Caches = [_cacheLabElements, _cacheImgElements, _cacheButtonElements, _cacheFramAnimElements];

    /// <summary>Creates the object for a run or an inserted element, and returns its width.</summary>
    private int Build(ref LRenderElement first, Span<LRenderElement> run)
    {
        // Line breaks don't get here, because `BuildLine` skips them; the last case catches a kind
        // of element that has no object yet.
        var (part, width) = first.Source switch
        {
            LRichElementText text => MakeLabel(text, run),
            LRichElementImage image => MakeImage(image, first),
            LRichElementButton button => (MakeButton(button), button.width),
            LRichElementAnim anim => (MakeFramAnim(anim), first.Width),
            _ => throw new InvalidOperationException($"{first.Type} shows nothing."),
        };
        // `first` refers to the entry in `_elemRenderArr` itself; with a copy, `formarRenderers`
        // would find no object to place.
        first.Shown = part;
        // One entry is enough for a run, since `BelongTogether` only joins characters with equal
        // data.
        _objectDataMap[part.node] = first.Source!.data;
        return width;
    }

    private (LRichCacheElement Part, int Width) MakeLabel(LRichElementText source, Span<LRenderElement> run)
    {
        var part = Take(_cacheLabElements, static text =>
        {
            var node = text.AddNode("Label");
            var label = node.Add<UiText>();
            // Widths are measured letter by letter with tags as plain text, since players must not be able to use tags in a chat.
            (label.ReadsTags, label.Wraps) = (false, false);
            return new LRichCacheElement(node) { Label = label };
        });
        var width = 0;
        // The second half of a surrogate pair adds 0, so a pair with advance 20 between letters of
        // 10 and 8 gives 38.
        foreach (ref var character in run) width += character.Width;
        var label = part.Label!;
        label.Text = TextOf(source, run);
        (label.Font, label.FontSize, label.Color) = (DefaultFont, source.fontSize, source.color);
        part.node.Rect!.Size = new Vector2(width, run[0].Height);
        // The outline is added when a label first needs one. A reused label may still have it from
        // an earlier text, so it is switched on or off each time.
        if (source.isOutLine) part.Outline ??= part.node.Add<UiOutline>();
        part.Outline?.Enabled = source.isOutLine;
        // Without the reset to null, a reused label would keep moving its former underline, which
        // may be another element's picture by now.
        part.Line = source.isUnderLine ? MakeUnderline(source.color, width) : null;
        return (part, width);
    }

    /// <summary>Most runs are whole elements, whose text can be used without a copy.</summary>
    private static string TextOf(LRichElementText source, Span<LRenderElement> run)
    {
        // Both checks are needed. If "abc" wraps before "c" and "de" follows in the same look, the
        // run "cde" also has length 3, but its last character comes from another element.
        if (run.Length == source.txt.Length && run[^1].Source == source) return source.txt;
        return string.Create(run.Length, run, static (characters, run) =>
        {
            for (var i = 0; i < run.Length; i++) characters[i] = run[i].Character;
        });
    }

    private LRichCacheElement MakeUnderline(Color color, int width)
    {
        // The part may have shown a picture before, so its sprite is cleared to leave a plain bar
        // in the text's colour.
        var line = TakePicture();
        (line.Picture!.Sprite, line.Picture.Color) = (null, color);
        line.node.Rect!.Size = new Vector2(width, 1);
        return line;
    }

    private (LRichCacheElement Part, int Width) MakeImage(LRichElementImage source, in LRenderElement element)
    {
        var part = TakePicture();
        var picture = part.Picture!;
        // Has to precede the measuring below, which reads the preferred size from the sprite that
        // is set here.
        SetSprite(picture, source.path);
        picture.Color = source.color;
        LogColor("image : ", source.color);
        // Without a sprite it has no size of its own.
        var own = new Vector2(picture.SizesAlong(0).Filled().Preferred, picture.SizesAlong(1).Filled().Preferred);
        // The element's size counts only if both sides are known: 64 by 32 is used as it is, while
        // 64 by 0 falls back to the picture's own size for both.
        picture.Rect.Size = element is { Width: > 0, Height: > 0 } ? new Vector2(element.Width, element.Height) : own;
        return (part, element.Width > 0 ? element.Width : (int)own.X);
    }

    private LRichCacheElement MakeButton(LRichElementButton source)
    {
        var part = Take(_cacheButtonElements, static text => text.NewButton());
        // Data "7,abc" gives "7", and null gives an empty string. The click handler of the button
        // gets only this part.
        part.ButtonData = source.data?.Split(',')[0] ?? "";
        var (face, caption) = (part.Picture!, part.Label!);
        SetSprite(face, source.path);
        face.Rect.Size = new Vector2(source.width, source.height);
        // The colour applies to the caption if there is one.
        face.Color = (string.IsNullOrEmpty(source.txt) ? source.color : Color.White) with { A = 1 };
        LogColor("btn image : ", face.Color);
        (caption.Text, caption.Font, caption.FontSize) = (source.txt ?? "", DefaultFont, source.fontSize);
        caption.Color = source.color with { A = 1 };
        LogColor("btn text : ", source.color);
        // The click handler receives the mark and may have shown it during an earlier use of this
        // button.
        part.RedPoint?.Active = false;
        return part;
    }

    private LRichCacheElement MakeFramAnim(LRichElementAnim source)
    {
        var part = Take(_cacheFramAnimElements, static text =>
        {
            var node = text.AddNode("Anim");
            var picture = node.Add<UiImage>();
            // The fitter sizes the object by its current sprite, so no size is set here; the
            // line's width uses the one measured in `AddRenderElements`.
            var fitter = node.Add<UiSizeFitter>();
            (fitter.Width, fitter.Height) = (SizeFit.Preferred, SizeFit.Preferred);
            return new LRichCacheElement(node) { Picture = picture, Clip = node.Add<LMovieClip>() };
        });
        var clip = part.Clip!;
        // An unknown folder leaves the image as it is.
        part.Picture!.Sprite = null;
        (clip.path, clip.fps) = (source.path, source.fs);
        clip.loadTexture();
        clip.play();
        return part;
    }

    private LRichCacheElement NewButton()
    {
        var node = AddNode("Button");
        var face = node.Add<UiImage>();
        face.Mode = ImageMode.Sliced;
        var caption = new SceneObject("lbl", node).Add<UiText>();
        caption.Rect.Fill();
        caption.Alignment = Alignment.Centre;
        var mark = new SceneObject("redpoint", node).Add<UiImage>();
        SetSprite(mark, RedPointSprite);
        var corner = mark.Rect;
        (corner.Pivot, corner.AnchorMin, corner.AnchorMax) = (Vector2.One, Vector2.One, Vector2.One);
        (corner.AnchoredPosition, corner.SizeOffset) = (Vector2.Zero, new Vector2(8));
        mark.Object.Active = false;
        var part = new LRichCacheElement(node) { Picture = face, Label = caption, RedPoint = mark.Object };
        // Attached once for the object's lifetime. It reads `ButtonData` at the time of the click,
        // so a reused button reports its new data.
        node.Add<UiButton>().Clicked = () => onClickButtonHandler?.Invoke(part.ButtonData, part.RedPoint);
        return part;
    }

    private LRichCacheElement TakePicture() => Take(_cacheImgElements, static text =>
    {
        var node = text.AddNode("Image");
        return new LRichCacheElement(node) { Picture = node.Add<UiImage>() };
    });

    /// <summary>An empty element with its lower left corner at the text's upper left one.</summary>
    private SceneObject AddNode(string name)
    {
        var node = new SceneObject(name, Object);
        node.Add<WidgetPart>();
        // With this pivot, elements of different heights share a lower edge. In a first line of
        // height 40, `PlaceLine` gives Y = -27 - 13 = -40, so the tallest element just touches the
        // text's upper edge.
        var rect = node.Add<UiRect>();
        (rect.Pivot, rect.AnchorMin, rect.AnchorMax) = (Vector2.Zero, Vector2.UnitY, Vector2.UnitY);
        return node;
    }

    /// <summary>
    /// A reused part keeps its old text, sprite, colour and size, so the caller must set whatever
    /// may differ.
    /// </summary>
    private LRichCacheElement Take(List<LRichCacheElement> cache, Func<LRichText, LRichCacheElement> create)
    {
        LRichCacheElement? free = null;
        for (var i = 0; i < cache.Count && free is null; i++)
        {
            if (cache[i].isUse) continue;
            // Parts whose object was destroyed elsewhere are dropped from the pool on the way;
            // `i--` makes the loop look at the entry that moved into the gap.
            if (cache[i].node.Exists()) free = cache[i];
            else cache.RemoveAt(i--);
        }
        if (free is null) cache.Add(free = create(this));
        free.isUse = true;
        free.node.Active = true;
        return free;
    }

    private void FreeAll()
    {
        // Runs before the first part is created; later, the objects below carry the same
        // `WidgetPart` but belong to the pools.
        if (!wasLaidOut)
        {
            wasLaidOut = true;
            WidgetPart.DestroyBelow(Object);
        }
        foreach (var cache in Caches)
            foreach (var part in cache) part.isUse = false;
        _objectDataMap.Clear();
    }

    /// <summary>Hides unused objects at the end, so that reused ones aren't hidden in between.</summary>
    private void HideFree()
    {
        foreach (var cache in Caches)
            foreach (var part in cache)
                if (!part.isUse) part.node.Active = false;
    }

    private static void SetSprite(UiImage image, string name)
    {
        // An unknown name leaves the image as it is.
        image.Sprite = null;
        // The last argument is false because the callers set the size themselves.
        SetSpriteAction?.Invoke(image, name, false);
    }

    private static void LogColor(string what, Color color)
    {
        // The check comes first, so that no string is built while logging is off.
        if (GameLogManager.Instance.IsEnableLog) EngineLog.Info($"{what}{color}");
    }
}
