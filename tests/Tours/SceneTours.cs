/*
 * Opens a test scene through SceneHost, changes it in a callback by frames, input or new objects,
 * and judges the colours or whole pictures that come back. Most checks run after the visit, on
 * values read while the scene still stood. Screen positions count upward from the bottom, so `At`
 * and `CountColors` turn distances from the top into them. `Step` draws frames, while
 * World.StepUnseen moves the world without drawing. Window settings and event handlers are static
 * and outlive a callback, so a test that changes them has to put them back.
 */
using Tours.Scenes;

namespace Tours;

/// <summary>Looks at the pictures of the test scenes for what must be seen there.</summary>
public class SceneTours
{
    [Fact]
    public void Pictures_are_not_mirrored_and_a_ray_hits_the_object_that_is_shown_there()
    {
        var (red, blue, hits) = SceneHost.Visit("space", () =>
        {
            var picture = SceneHost.Picture("space");
            var camera = Camera.Main!;
            // The place at x = 3 must land beyond 60% of the width, and the one farther along z
            // above 60% of the height. A mirrored projection therefore fails here, before a colour
            // is read.
            var right = camera.WorldToScreen(new Vector3(3, 0.5f, -0.5f));
            var ahead = camera.WorldToScreen(new Vector3(0, 0.5f, 2.5f));
            Assert.True(right.X > Screen.Width * 0.6f && ahead.Y > Screen.Height * 0.6f);
            // The ray starts at the very screen point whose pixel is read as red, so picture,
            // projection and ray are checked against one another.
            return (picture.At(right), picture.At(ahead),
                camera.ScreenRay(new Vector2(right.X, right.Y)).Hit(new(3, 0.5f, -0.5f), Vector3.UnitZ));
        });
        Assert.True(red.R > 0.5f && red.B < 0.3f, red.ToString());
        Assert.True(blue.B > 0.4f && blue.R < 0.35f, blue.ToString());
        Assert.NotNull(hits);
    }

    [Fact]
    public void Sparks_fly_between_two_canvases_and_tools_answer_over_them()
    {
        var (tools, panel, note, log) = SceneHost.Visit("layers", () =>
        {
            var tools = World.FindAll<LayerScene.Tools>()[0];
            Step(2);
            Click(60, 30);
            Click(300, 30);
            Click(450, 30);
            Input.Type("5秒");
            Step(2);
            // The window moves by its title.
            Input.TouchAt(At(1000, 55));
            Step(1);
            // This touch is 30 pixels lower than the first. The frames between the touches and
            // before Lift let the window see a movement and not just a tap.
            Input.TouchAt(At(1000, 85));
            Step(1);
            Input.Lift();
            var picture = SceneHost.Picture("layers", 60);
            return (tools, picture.At(new Vector3(760, 215, 0)), picture.At(new Vector3(760, 300, 0)),
                picture.At(new Vector3(1290, 350, 0)));
        });
        // The text typed was 5秒, yet 0.005秒 is expected, so Written is not simply what was typed.
        Assert.Equal((1, true, "0.005秒"), (tools.Clicks, tools.IsOn, tools.Written));
        Assert.True(panel.R > 0.7f, panel.ToString());
        Assert.True(note.R > 0.7f && note.G < 0.4f, note.ToString());
        Assert.True(log.R < 0.3f, log.ToString());
    }

    [Fact]
    public void A_merged_figure_walks_round_the_wall_with_its_shadow_and_lights_the_lamp()
    {
        var (dark, lit, way, lampBefore, lampNear, hair) = SceneHost.Visit("figure", () =>
        {
            var hero = World.Find("Hero")!;
            var lamp = World.Find("Lamp")!.Get<MeshRenderer>()!;
            // Kept as a number, since the same shared material is read again once the hero is
            // near.
            var before = lamp.SharedMaterial!.Color.R;
            var positions = new List<Vector3>();
            // The position is noted after every step, so that a short cut through the wall shows
            // up even if the hero ends in the right place.
            for (var i = 0; i < 40; i++)
            {
                World.StepUnseen();
                positions.Add(hero.Position);
            }
            var picture = SceneHost.Picture("figure");
            var near = lamp.SharedMaterial!.Color.R;
            Color Look(Vector3 place) => picture.At(Camera.Main!.WorldToScreen(place));
            // The post's shadow falls away from the sun, on slabs that are lit beside it.
            var sun = Daylight.Current!.Object.Forward;
            // The post stands at (-2.4, 0, 0.6). The sun's direction without its height, times
            // 1.2, leads from there along the ground: a direction of (0.5, -0.7, 0.5) gives (-1.8,
            // 0, 1.2).
            var shadow = new Vector3(-2.4f, 0, 0.6f) + new Vector3(sun.X, 0, sun.Z) * 1.2f;
            // The picture is fixed, but Look projects with the camera and the head as they are
            // now. These colours must be read before the next 90 steps move the hero on.
            var colors = (Look(shadow), Look(shadow + new Vector3(-0.7f, 0, 0.3f)),
                Look(hero.FindAnywhere("Head")!.PointToWorld(new Vector3(0, 0.4f, 0))));
            for (var i = 0; i < 90; i++)
            {
                World.StepUnseen();
                positions.Add(hero.Position);
            }
            return (colors.Item1, colors.Item2, positions, before, near, colors.Item3);
        });
        Assert.True(dark.G < lit.G * 0.75f, $"{dark} {lit}");
        Assert.True(hair.R + hair.G + hair.B < 0.9f, hair.ToString());
        Assert.True(lampNear > lampBefore * 3);
        Assert.Contains(way, static p => p.Z < -1);
        // The wall's ground is taken as 3 wide and 1 deep around the origin: (1.4, 0, 0.2) would
        // fail and (1.6, 0, 0.2) passes. With the check for z below -1, this proves a way round
        // and not a halt in front.
        Assert.DoesNotContain(way, static p => MathF.Abs(p.X) < 1.5f && MathF.Abs(p.Z) < 0.5f);
    }

    [Fact]
    public void Cameras_draw_into_panels_and_corners_and_water_shows_what_is_behind()
    {
        var (panel, map, water, after) = SceneHost.Visit("pictures", () =>
        {
            var picture = SceneHost.Picture("pictures", 10);
            var post = Camera.Main!.WorldToScreen(new Vector3(0, 1, 0));
            // A camera whose target was destroyed draws nowhere, so not into the window either.
            World.Find("ShownCamera")!.Get<Camera>()!.Target!.Destroy();
            var later = SceneHost.Picture("pictures-less");
            // The corner is read at the same pixel in both pictures. If the camera without a
            // target fell back to the window, it could paint over the map there, and the
            // comparison for equality would notice.
            return (picture.At(new Vector3(195, 286, 0)), picture.At(new Vector3(1120, 600, 0)), picture.At(post),
                later.At(new Vector3(1120, 600, 0)));
        });
        Assert.True(panel.R > 0.6f && panel.B < 0.4f, panel.ToString());
        Assert.True(map.R is > 0.35f and < 0.6f, map.ToString());
        Assert.True(water.R > water.G, water.ToString());
        Assert.Equal(map, after);
    }

    [Fact]
    public void Sparks_and_smoke_fly_and_a_beam_can_be_cut_to_a_rectangle()
    {
        var (sparks, cut, kept) = SceneHost.Visit("effects", () =>
        {
            var whole = SceneHost.Picture("effects", 60);
            World.Find("Beam")!.Get<LineRenderer>()!.Material!.Set("_MaxX", 3.5f);
            var half = SceneHost.Picture("effects-cut");
            var left = Camera.Main!.WorldToScreen(EffectScene.BeamAt(6));
            var right = Camera.Main!.WorldToScreen(EffectScene.BeamAt(20));
            // Both places must be warm before the cut. Otherwise a beam that was missing from the
            // start would pass for one that was cut.
            Assert.True(IsWarm(whole.At(left)) && IsWarm(whole.At(right)));
            // The sparks are judged by the number of different colours among 300 pixels of one
            // row, because their exact places do not matter.
            return (CountColors(whole, 200, 500, 430), half.At(right), half.At(left));
        });
        Assert.True(sparks > 25 && IsWarm(kept) && !IsWarm(cut), $"{sparks} {kept} {cut}");

        // Red must lead blue by more than 0.2: 0.8 against 0.5 is warm, 0.6 against 0.5 is not.
        static bool IsWarm(Color color) => color.R > color.B + 0.2f;
    }

    [Fact]
    public void An_interface_picture_can_have_a_shader_of_the_scene()
    {
        var shown = SceneHost.Visit("interface", static () =>
        {
            var image = new SceneObject("Image", World.Find("Canvas")).Add<UiImage>();
            (image.Color, image.Material) = (new Color(1, 0, 0), new Material(Shader.BuiltIn("Unlit")));
            image.Object.Position = new Vector3(300, 600, 0);
            return SceneHost.Picture("interface-shader").At(new Vector3(300, 600, 0));
        });
        // Equality is exact, so the shader has to pass the image's colour on without light or
        // tint.
        Assert.Equal(new Color(1, 0, 0), shown);
    }

    [Fact]
    public void Baked_light_falls_on_its_corner_and_a_kept_frame_stays()
    {
        var (warm, cool, kept, now) = SceneHost.Visit("kept", () =>
        {
            Step(2);
            // The post goes after two frames were drawn, so it can remain in the kept frame but
            // not in the window.
            World.Find("Post")!.Destroy();
            var picture = SceneHost.Picture("kept", 3);
            var camera = Camera.Main!;
            var post = camera.WorldToScreen(new Vector3(0, 1, -0.25f));
            // The kept frame is treated as the window at a quarter of its size, centred on Kept. A
            // post 40 pixels above the window's middle is thus looked for 10 pixels above Kept's.
            var inFrame = World.Find("Kept")!.Position + (post - new Vector3(Screen.Size / 2, 0)) * 0.25f;
            return (picture.At(camera.WorldToScreen(new Vector3(2.6f, 0, 2.6f))),
                picture.At(camera.WorldToScreen(new Vector3(-2.4f, 0, -2.4f))), picture.At(inFrame), picture.At(post));
        });
        Assert.True(warm.R > warm.B * 1.5f && cool.B > cool.R, $"{warm} {cool}");
        Assert.True(kept.R > kept.B * 2 && now.R < now.B * 2, $"{kept} {now}");
    }

    [Fact]
    public void Smooth_edges_soften_contours_in_the_window_and_in_panels()
    {
        var (hard, soft) = SceneHost.Visit("pictures", () =>
        {
            var hard = SceneHost.Picture("edges-hard", 3);
            GameWindow.HasSmoothEdges = true;
            Camera.Main!.Object.Add<SoftGlow>();
            // A render texture that was made before keeps its hard edges.
            var shown = World.Find("ShownCamera")!.Get<Camera>()!;
            shown.Target = new RenderTexture(300, 400) { HasSmoothEdges = true };
            // The panel still points at the old texture, so it must be given the new one, or it
            // would go on showing hard edges.
            World.FindAll<UiRawImage>()[0].Picture = shown.Target;
            var soft = SceneHost.Picture("edges-soft", 3);
            AssertMaskIsSoft();
            // The setting belongs to the window and not to this scene, so it is put back for
            // whatever is drawn next.
            GameWindow.HasSmoothEdges = false;
            return (hard, soft);
        });
        // One row crosses contours in the window, the other in the panel. Softness must add at
        // least five colours: 15 against 10 passes, 14 does not.
        foreach (var (left, right, height) in new[] { (500, 850, 170), (60, 320, 360) })
            Assert.True(CountColors(soft, left, right, height) > CountColors(hard, left, right, height) + 4);

        static void AssertMaskIsSoft()
        {
            var pixels = new byte[64 * 4];
            // Fills just the alpha bytes, rising from 0 to 252 from left to right; red, green and
            // blue stay zero.
            for (var i = 0; i < 64; i++) pixels[i * 4 + 3] = (byte)(i * 4);
            var mask = new SceneObject("Mask", World.Find("Canvas")).Add<UiImage>();
            (mask.Sprite, mask.Rect.Size) = (new Sprite(new Texture(64, 1, pixels)), new Vector2(300));
            mask.Object.Add<UiMask>().ShowsGraphic = false;
            new SceneObject("Veil", mask.Object).Add<UiImage>().Rect.Size = new Vector2(300);
            mask.Object.Position = new Vector3(Screen.Size / 2, 0);
            var masked = SceneHost.Picture("edges-mask");
            // Reads 300 pixels, from 150 left of the middle to 149 right of it, in a row 140 below
            // it and so still inside the mask. A value between 0.6 and 0.95 shows the veil let
            // through in part, which a mask that cuts at one threshold would not give.
            var greys = Enumerable.Range(-150, 300)
                .Select(x => masked.At(new Vector3(Screen.Width / 2 + x, Screen.Height / 2 - 140, 0)).B);
            Assert.Contains(greys, static b => b is > 0.6f and < 0.95f);
        }
    }

    [Fact]
    public void A_picture_fills_the_window_after_a_change_of_its_size()
    {
        var corner = SceneHost.Visit("space", () =>
        {
            var (width, height) = (Screen.PixelWidth, Screen.PixelHeight);
            // Disabled, so that it draws when DrawNow is called. With no layers to show, it leaves
            // nothing but the sky, and black would mean a pixel that the sky did not reach.
            var view = new SceneObject("View").Add<Camera>();
            (view.Enabled, view.LayerMask, view.Clear, view.ClearColor) = (false, 0, ClearMode.Sky, Color.Black);
            view.Target = new RenderTexture(width, height);
            Step(2);
            var drawn = 0;
            void Draw()
            {
                // Resized may come more than once, and the first time is the one to be tested.
                if (drawn++ == 0) view.DrawNow();
            }
            Screen.Resized += Draw;
            SceneHost.Resize(width / 2, height / 2);
            // Taken off before the size is restored, so that the second change cannot draw over
            // the result.
            Screen.Resized -= Draw;
            SceneHost.Resize(width, height);
            // The window has its full size again, so this is the far corner of the target. It
            // would have stayed black if the drawing had covered just the smaller window's area.
            return view.Target.Read().At(new Vector3(Screen.Size - Vector2.One, 0));
        });
        Assert.NotEqual(Color.Black, corner);
    }

    [Fact]
    public void Another_window_can_follow_the_first()
    {
        var (first, second) = SceneHost.Visit("interface", static () =>
        {
            var first = SceneHost.Picture("window-first", 30);
            GameWindow.Close();
            // The size is the same as before, because the pictures are compared byte by byte.
            GameWindow.Open("Second", Screen.PixelWidth, Screen.PixelHeight, smoothEdges: false);
            return (first, SceneHost.Picture("window-second"));
        });
        Assert.True(first.Pixels.AsSpan().SequenceEqual(second.Pixels));
    }

    [Fact]
    public void Shadows_stand_still_while_the_hero_walks()
    {
        var (before, after) = SceneHost.Visit("space", () =>
        {
            World.Find("Ground")!.Get<MeshRenderer>()!.SharedMaterial = new Material(SunShadow.Ground);
            var walker = new SceneObject("Walker").Add<SunShadow>().Object;
            var before = SceneHost.Picture("shadows");
            walker.Position = new Vector3(0.31f, 0, 0.17f);
            return (before, SceneHost.Picture("shadows-later"));
        });
        // Even one pixel that flickers at a shadow's edge fails this, although the walker has
        // moved by less than half a unit.
        Assert.True(before.Pixels.AsSpan().SequenceEqual(after.Pixels));
    }

    [Fact]
    public void A_radial_blur_ends_after_its_time()
    {
        var (sharp, blurred, rested) = SceneHost.Visit("space", () =>
        {
            SampleGame.Open();
            // The same row at the left is counted in the three pictures, so that their numbers can
            // be compared.
            var (left, right, height) = (0, (int)(Screen.Width * 0.3f), (int)(Screen.Height * 0.4f));
            var sharp = CountColors(SceneHost.Picture("blur-before"), left, right, height);
            PostFXUtils.RadialBlur(new Vector2(0.5f), 1, 0.5f, 2);
            var blurred = CountColors(SceneHost.Picture("blur", 3), left, right, height);
            return (sharp, blurred, CountColors(SceneHost.Picture("blur-after", 40), left, right, height));
        });
        Assert.True(blurred > sharp * 1.5f, $"{blurred} {sharp}");
        // A blur that merely grew weak would still leave other colours in the row; the count must
        // return exactly.
        Assert.Equal(sharp, rested);
    }

    [Fact]
    public void A_shader_that_does_not_compile_names_its_line_and_draws_plainly()
    {
        // The unknown name stands on the seventh line, counted from [pass], and the message must
        // name that line.
        const string text = """
            [pass]
            [vertex]
            void main() { gl_Position = toScreen(worldPosition()); }
            [fragment]
            void main()
            {
                Pixel = nonsense;
            }
            """;
        var errors = new List<string>();
        void Keep(LogEntry entry)
        {
            // Something from before this scene may still end, and say so.
            if (entry.Text.Contains("shader")) errors.Add(entry.Text);
        }

        // Listening starts before the scene is shown and stops after it, so that no message about
        // either shader is missed.
        EngineLog.Written += Keep;
        var colors = SceneHost.Show(TestScenes.All["space"], () =>
        {
            var block = World.Find("Right")!.Get<MeshRenderer>()!;
            var colors = new List<Color>();
            // The second broken shader needs the same stand-in after the first was destroyed.
            for (var i = 0; i < 2; i++)
            {
                block.SharedMaterial = new Material(new Shader("Broken", text));
                colors.Add(SceneHost.Picture("broken").At(Camera.Main!.WorldToScreen(new Vector3(3, 0.5f, -0.5f))));
                block.SharedMaterial.Shader.Destroy();
            }
            return colors;
        });
        EngineLog.Written -= Keep;
        Assert.All(errors, static line => Assert.StartsWith("The shader \"Broken\", line 7 does not compile", line));
        // One message for each of the two shaders: a failure reported again with further frames
        // would raise the count.
        Assert.Equal(2, errors.Count);
        Assert.All(colors, static color => Assert.True(color.R > 0.8f && color.B > 0.6f && color.G < 0.3f, color.ToString()));
    }

    [Fact]
    public void A_texture_can_become_smooth_after_it_was_drawn()
    {
        var (before, after) = SceneHost.Visit("space", () =>
        {
            var texture = new Texture(64, 64, [.. Enumerable.Repeat((byte)255, 64 * 64 * 4)]);
            World.Find("Right")!.Get<MeshRenderer>()!.SharedMaterial!.MainTexture = texture;
            var before = Look();
            texture.Filter = TextureFilter.Smooth;
            return (before, Look());

            static Color Look() => SceneHost.Picture("smooth").At(Camera.Main!.WorldToScreen(new Vector3(3, 0.5f, -0.5f)));
        });
        // The texture is white throughout, so smoothing between its pixels cannot change the
        // colour. A difference would mean that the new filter broke the texture.
        Assert.Equal(before, after);
    }

    /// <summary>Counts the colours along a row of pixels: soft contours have more of them.</summary>
    private static int CountColors(Texture picture, int left, int right, int fromTop) =>
        Enumerable.Range(left, right - left).Select(x => picture.At(new Vector3(x, Screen.Height - fromTop, 0)))
            .Distinct().Count();

    /// <summary>
    /// In a window 720 high, 30 from the top becomes y = 690.
    /// </summary>
    private static Vector2 At(float x, float fromTop) => new(x, Screen.Height - fromTop);

    private static void Click(float x, float fromTop)
    {
        Input.Tap(At(x, fromTop));
        // The frames let the interface answer the tap before the next input arrives.
        Step(3);
    }

    /// <summary>
    /// Frames have a fixed length, so three of them are 0.05 seconds of the game however long the
    /// machine takes.
    /// </summary>
    private static void Step(int frames)
    {
        for (var i = 0; i < frames; i++) GameWindow.ShowFrame(1 / 60f);
    }
}
