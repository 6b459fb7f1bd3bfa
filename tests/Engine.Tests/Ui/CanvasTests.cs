using System.Numerics;

namespace Engine.Tests.Ui;

public sealed class CanvasTests : UiTest
{
    [Fact]
    public void The_canvas_covers_the_screen_and_its_camera_sees_exactly_that()
    {
        Screen.Resize(2000, 1500);
        try
        {
            var rect = Canvas.Object.Rect!;
            Assert.Equal(Screen.Size, rect.Size);
            Assert.Equal(Vector3.Zero, Canvas.Object.PointToWorld(new Vector3(rect.Min, 0)));
            var shown = Canvas.ViewCamera!.WorldToScreen(new Vector3(100, 200, 0));
            Assert.Equal((100f, 200f), (MathF.Round(shown.X, 2), MathF.Round(shown.Y, 2)));
        }
        finally
        {
            Screen.Resize(1334, 750);
        }
    }

    [Fact]
    public void A_canvas_is_drawn_again_only_after_a_change_and_fills_only_the_changed_meshes()
    {
        var mover = Add<Counting>("mover", 0, 0, 10, 10);
        var other = Add<Counting>("other", 50, 0, 10, 10);
        StepFrames(2);
        var version = Canvas.Drawing.Version;
        StepFrames(3);
        Assert.Equal(version, Canvas.Drawing.Version);

        mover.Rect.AnchoredPosition = new Vector2(5, 7);
        StepFrames(1);
        Assert.Equal((5f, 0f, 60f, 17f), BoundsOf(Canvas.Drawing, Canvas.Drawing.Batches[0]));
        Assert.Equal((1, 1), (mover.Fillings, other.Fillings));

        mover.Rect.Size = new Vector2(20, 10);
        other.Object.Active = false;
        StepFrames(1);
        Assert.Equal((5f, 7f, 25f, 17f), BoundsOf(Canvas.Drawing, Canvas.Drawing.Batches[0]));
        Assert.Equal((2, 1), (mover.Fillings, other.Fillings));
        Assert.Equal(4, Canvas.Drawing.VertexCount);
    }

    [Fact]
    public void An_empty_bar_shows_once_it_grows()
    {
        var bar = Add<UiImage>("bar", 0, 0, 0, 10);
        (bar.Sprite, bar.Mode) = (new Sprite(new Texture(8, 8, new byte[256])) { Border = new Vector4(2) }, ImageMode.Sliced);
        bar.TakesTouches = false;
        StepFrames(2);
        Assert.Equal(0, Canvas.Drawing.VertexCount);
        bar.Rect.Width = 30;
        StepFrames(1);
        Assert.Equal((0f, 0f, 30f, 10f), BoundsOf(Canvas.Drawing, Assert.Single(Canvas.Drawing.Batches)));
    }

    [Fact]
    public void Elements_are_drawn_in_the_order_of_the_hierarchy_unless_a_nested_canvas_has_its_own()
    {
        var red = Add<UiImage>("red", 0, 0, 10, 10);
        var nested = Add<Canvas>("nested", 0, 0, 10, 10);
        var green = Add<UiImage>("green", 0, 0, 10, 10, nested.Object);
        var blue = Add<UiImage>("blue", 0, 0, 10, 10);
        (red.Color, green.Color, blue.Color) = (new Color(1, 0, 0), new Color(0, 1, 0), new Color(0, 0, 1));
        StepFrames(1);
        Assert.Equal([red.Color, green.Color, blue.Color], ColorsOf(Canvas));
        Assert.Equal(0, nested.Drawing.VertexCount);

        (nested.HasOwnOrder, nested.SortingOrder) = (true, 5);
        blue.Object.SiblingIndex = 0;
        StepFrames(1);
        Assert.Equal([blue.Color, red.Color], ColorsOf(Canvas));
        Assert.Equal([green.Color], ColorsOf(nested));

        green.Object.SetParent(Canvas.Object);
        nested.Enabled = false;
        StepFrames(1);
        Assert.Equal([blue.Color, red.Color, green.Color], ColorsOf(Canvas));
        Canvas.Object.Active = false;
        Canvas.Object.Active = true;
        StepFrames(1);
        Assert.Equal([blue.Color, red.Color, green.Color], ColorsOf(Canvas));
    }

    [Fact]
    public void The_elements_of_a_removed_nested_canvas_are_drawn_by_the_outer_one_even_if_it_was_disabled()
    {
        var nested = Add<UiImage>("nested", 0, 0, 10, 10).Object.Add<Canvas>();
        StepFrames(1);
        Assert.Equal(4, Canvas.Drawing.VertexCount);
        nested.Enabled = false;
        StepFrames(1);
        Assert.Equal(0, Canvas.Drawing.VertexCount);
        nested.Destroy();
        StepFrames(1);
        Assert.Equal(4, Canvas.Drawing.VertexCount);
    }

    [Fact]
    public void Rectangle_masks_cut_quads_and_their_pictures()
    {
        var window = Add<UiRectMask>("window", 100, 100, 50, 50);
        var inner = Add<UiRectMask>("inner", 0, 0, 40, 100, window.Object);
        var image = Add<UiImage>("image", 20, -30, 40, 60, inner.Object);
        StepFrames(1);
        Assert.Equal((120f, 100f, 140f, 130f), BoundsOf(Canvas.Drawing, Canvas.Drawing.Batches[0]));
        var uvs = Canvas.Drawing.Vertices.AsSpan(0, 4).ToArray().Select(v => v.Uv).ToList();
        Assert.Equal((0f, 0.5f), (uvs.Min(v => v.X), uvs.Max(v => v.X)));
        Assert.Equal((0.5f, 1f), (uvs.Min(v => v.Y), uvs.Max(v => v.Y)));

        image.Object.LocalAngles = new Vector3(0, 0, 45);
        StepFrames(1);
        var (left, bottom, right, top) = BoundsOf(Canvas.Drawing, Canvas.Drawing.Batches[0]);
        Assert.True(left >= 100 && bottom >= 100 && right <= 140 && top <= 150);

        image.Object.LocalPosition = new Vector3(500, 0, 0);
        StepFrames(1);
        Assert.Equal(0, Canvas.Drawing.VertexCount);
    }

    [Fact]
    public void The_additional_corners_of_clipped_slanted_letters_leave_room_for_the_other_letters()
    {
        var text = Add<UiText>("text", 0, 0, 100, 3000, Add<UiRectMask>("window", 0, 0, 100, 3000).Object);
        text.Text = $"<i>{new string('斜', 160)}</i>{new string('直', 40)}";
        StepFrames(1);
        Assert.Empty(LoggedErrors);
        Assert.True(Canvas.Drawing.VertexCount > 200 * 4);
    }

    [Fact]
    public void Image_masks_nest_in_stencil_levels()
    {
        var outer = Add<UiImage>("outer", 0, 0, 50, 50);
        outer.Object.Add<UiMask>().ShowsGraphic = false;
        var inner = Add<UiImage>("inner", 0, 0, 50, 50, outer.Object);
        inner.Object.Add<UiMask>();
        Add<UiImage>("content", 0, 0, 50, 50, inner.Object);
        Add<UiImage>("after", 0, 0, 50, 50);
        StepFrames(1);
        Assert.Equal(
        [
            (MaskStep.Open, 1, false), (MaskStep.Open, 2, true), (MaskStep.None, 2, true),
            (MaskStep.Close, 2, false), (MaskStep.Close, 1, false), (MaskStep.None, 0, true),
        ],
        Canvas.Drawing.Batches.Select(b => (b.Mask, (int)b.MaskLevel, b.ShowsMask)));
    }

    [Fact]
    public void A_group_fades_all_elements_in_it()
    {
        var group = Add<UiGroup>("group", 0, 0, 50, 50);
        Add<UiImage>("image", 0, 0, 50, 50, group.Object).Color = new Color(1, 1, 1, 0.5f);
        group.Alpha = 0.5f;
        StepFrames(1);
        Assert.Equal(0.25f, ColorsOf(Canvas)[0].A, 0.01f);
        group.Alpha = 0;
        StepFrames(1);
        Assert.Empty(Canvas.Drawing.Batches);
    }

    [Fact]
    public void Groups_affect_nested_canvases_with_their_own_order_but_masks_do_not()
    {
        var window = Add<UiRectMask>("window", 0, 0, 50, 50);
        var group = window.Object.Add<UiGroup>();
        var over = Add<Canvas>("over", 0, 0, 50, 50, window.Object);
        over.HasOwnOrder = true;
        over.Object.Add<UiRaycaster>();
        Add<UiImage>("image", 100, 0, 50, 50, over.Object);
        StepFrames(1);
        Assert.Equal("image", UiEvents.FindAt(new Vector2(120, 20))?.Name);
        (group.Alpha, group.TakesTouches) = (0.5f, false);
        StepFrames(1);
        Assert.Equal(0.5f, ColorsOf(over)[0].A, 0.01f);
        Assert.Null(UiEvents.FindAt(new Vector2(120, 20)));
    }

    [Fact]
    public void A_nested_canvas_can_be_pixel_perfect_alone()
    {
        var sharp = Add<Canvas>("sharp", 0, 0, 50, 50);
        sharp.IsPixelPerfect = true;
        Add<UiImage>("image", 3.25f, 0, 10, 10, sharp.Object);
        Add<UiImage>("other", 30.25f, 0, 10, 10);
        StepFrames(1);
        Assert.Equal((3f, 40.25f), (Canvas.Drawing.Vertices[0].Position.X, Canvas.Drawing.Vertices[5].Position.X));
    }

    [Fact]
    public void Elements_beyond_the_range_of_the_camera_are_not_drawn()
    {
        var parked = Add<UiImage>("parked", 0, 0, 10, 10);
        Add<UiImage>("seen", 0, 0, 10, 10);
        parked.Object.LocalPosition = parked.Object.LocalPosition with { Z = 100000 };
        StepFrames(1);
        Assert.Equal(4, Canvas.Drawing.VertexCount);
        Canvas.ViewCamera!.Far = 200000;
        StepFrames(1);
        Assert.Equal(8, Canvas.Drawing.VertexCount);
    }

    [Fact]
    public void An_element_may_add_others_and_change_them_while_its_mesh_is_filled()
    {
        var growing = Add<Growing>("growing", 0, 0, 10, 10);
        StepFrames(1);
        Assert.Equal(8, Canvas.Drawing.VertexCount);
        growing.Redraw();
        StepFrames(1);
        Assert.Equal(new Color(0, 1, 0), ColorsOf(Canvas)[1]);
    }

    [Fact]
    public void Elements_share_draw_calls_as_long_as_nothing_lies_between_them()
    {
        for (var i = 0; i < 5; i++) Add<UiText>("text", 0, 0, 100, 30, Add<UiImage>("row", 0, i * 40, 100, 30).Object).Text = "字";
        StepFrames(1);
        Assert.Equal(2, Canvas.Drawing.Batches.Count);

        var cover = Add<UiImage>("cover", 0, 500, 100, 30);
        StepFrames(1);
        Assert.Equal(2, Canvas.Drawing.Batches.Count);
        cover.Rect.AnchoredPosition = Vector2.Zero;
        StepFrames(1);
        Assert.Equal(3, Canvas.Drawing.Batches.Count);
        Assert.Equal((0f, 0f, 100f, 30f), BoundsOf(Canvas.Drawing, Canvas.Drawing.Batches[2]));
    }

    [Fact]
    public void An_element_that_is_added_over_a_moved_one_covers_it()
    {
        Add<UiImage>("ground", 0, 0, 100, 30);
        var label = Add<UiText>("label", 200, 0, 100, 30);
        label.Text = "字";
        StepFrames(1);
        label.Rect.AnchoredPosition += new Vector2(200, 0);
        StepFrames(1);
        Add<UiImage>("cover", 400, 0, 100, 30);
        StepFrames(1);
        Assert.Equal((400f, 0f, 500f, 30f), BoundsOf(Canvas.Drawing, Canvas.Drawing.Batches[^1]));
    }

    [Fact]
    public void Scrolling_a_thousand_rows_makes_no_garbage()
    {
        var window = Add<UiRectMask>("window", 0, 0, 300, 500);
        var content = Add<UiRect>("content", 0, 0, 300, 30000, window.Object);
        for (var i = 0; i < 1000; i++)
        {
            var row = Add<UiImage>($"{i}", 0, i * 30, 300, 28, content.Object);
            Add<UiText>("text", 0, 0, 300, 28, row.Object).Text = $"第 {i} 行";
        }
        Scroll(60);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Scroll(60);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);
        Assert.InRange(Canvas.Drawing.VertexCount, 17 * 4, 20 * 4 * 8);

        void Scroll(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                content.AnchoredPosition -= new Vector2(0, 13);
                World.StepUnseen();
            }
        }
    }

    private static Color[] ColorsOf(Canvas canvas) => canvas.Drawing.Vertices.AsSpan(0, canvas.Drawing.VertexCount).ToArray()
        .Where((_, i) => i % 4 == 0)
        .Select(v => Color.FromBytes((byte)v.Color, (byte)(v.Color >> 8), (byte)(v.Color >> 16), (byte)(v.Color >> 24)))
        .ToArray();

    private sealed class Growing : UiGraphic
    {
        private UiImage? picture;

        protected override void FillMesh(UiMesh mesh)
        {
            mesh.AddQuad(Rect.Min, Rect.Max, Color);
            if (picture is null) picture = new SceneObject("picture", Object).Add<UiImage>();
            else picture.Color = new Color(0, 1, 0);
        }
    }

    private sealed class Counting : UiGraphic
    {
        public int Fillings { get; private set; }

        protected override void FillMesh(UiMesh mesh)
        {
            Fillings++;
            mesh.AddQuad(Rect.Min, Rect.Max, Color);
        }
    }
}
