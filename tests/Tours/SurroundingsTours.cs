/*
 * Visits the sample maps and judges light, water, shadows and picture effects by the pixels of
 * pictures and by a few matrices and directions. Each test runs its scene in a callback of
 * SceneHost.Visit, changes one setting at a time through the game's managers, and returns
 * measurements for the assertions. Places in the world are turned into picture positions with the
 * main camera, so the camera must stand as it did when the picture was taken. Thresholds are
 * mostly ratios between two pictures of the same place.
 */
using Tours.Scenes;

namespace Tours;

/// <summary>Light, shadows, weather, water and the picture effects, on the sample game's own maps.</summary>
public class SurroundingsTours
{
    /// <summary>
    /// Searched anew at each use, so it belongs to the map that is open at that moment. A map
    /// without one makes the index throw.
    /// </summary>
    private static SurroundingsScene.Surroundings Surroundings => World.FindAll<SurroundingsScene.Surroundings>()[0];

    private static SceneObject Hero => World.Find("Hero")!;

    [Fact]
    public void A_map_shows_more_at_each_higher_quality_level()
    {
        var (lamps, water) = SceneHost.Visit("shore", static () =>
        {
            var camera = Camera.Main!;
            // Of the emitters named Shine the one nearest to the hero is taken, so that the lamp
            // is likely to be in view.
            var halo = World.FindAll<ParticleEmitter>().Where(static e => e.Object.Name == "Shine")
                .MinBy(static e => Vector3.Distance(e.Object.Position, Hero.Position))!;
            var (lamps, water) = (new List<Color>(), new List<Color>());
            foreach (var level in new[] { 1, 2, 3 })
            {
                GameQualityManager.Instance.SceneLevel = level;
                Surroundings.Wrap.SetSceneAssetLevel(level);
                var picture = SceneHost.Picture($"shore-level{level}");
                // Samples 48 to the left of the emitter's centre, where its glow shows rather than
                // the lamp itself.
                lamps.Add(picture.At(camera.WorldToScreen(halo.Object.Position) + new Vector3(-48, 0, 0)));
                water.Add(picture.At(camera.WorldToScreen(new Vector3(4.5f, -0.75f, -10.4f))));
            }
            return (lamps, water);
        });
        // The glow comes with level 2 and must be exactly the same at level 3, whereas the water
        // must change between levels 2 and 3.
        Assert.True(lamps[1].R > lamps[0].R + 0.03f, $"{lamps[0]} {lamps[1]}");
        Assert.Equal(lamps[1], lamps[2]);
        Assert.NotEqual(water[1], water[2]);
    }

    /// <summary>
    /// Compares where a point lies according to the water's own matrix with where the camera sees
    /// it. The pairs must agree for the first camera and again for the second. The two cameras must
    /// also disagree by more than 0.05, or a matrix that was never renewed could pass.
    /// </summary>
    [Fact]
    public void Water_mirrors_for_whichever_camera_shows_it()
    {
        var mirrored = SceneHost.Visit("shore", static () =>
        {
            var all = World.FindAll<WaterReflection>();
            // The tuple assigns from left to right, so each strip is switched off and then on
            // again.
            foreach (var strip in all) (strip.Enabled, strip.Enabled) = (false, true);
            SceneHost.Picture("water-main");
            // The strip of the lake that the second camera, farther to the right, sees too.
            var reflection = all.Where(static strip => !MatrixOf(strip).IsIdentity)
                .MaxBy(static strip => strip.Get<SceneRenderer>()!.WorldBounds.Centre.X)!;
            var (main, place) = (Camera.Main!, reflection.Object.Position + new Vector3(1, 2, 0));
            // Both values are taken now, since the matrix will change once the other camera has
            // drawn.
            var seen = new List<Vector2> { Mirrored(), Seen(main) };
            // A story switches cameras like this.
            var other = new SceneObject("Other")
            {
                Position = main.Object.Position + new Vector3(4, 0, -3),
                Rotation = main.Object.Rotation,
            }.Add<Camera>();
            // The first camera goes off before the next picture, which leaves the new one to draw
            // the water.
            main.Object.Active = false;
            SceneHost.Picture("water-other");
            seen.AddRange([Mirrored(), Seen(other)]);
            return seen;

            Vector2 Seen(Camera camera)
            {
                var at = camera.WorldToViewport(place);
                return new Vector2(at.X, at.Y);
            }

            // Scales the world position by the water's scale, applies the matrix and divides by W,
            // which gives viewport coordinates like those of Seen. With a scale of 2, for example,
            // (1, 2, 0) goes into the matrix as (2, 4, 0).
            Vector2 Mirrored()
            {
                var water = reflection.Object;
                var inWater = Vector3.Transform(place, Matrix4x4.CreateScale(water.WorldScale));
                var at = Vector4.Transform(inWater, MatrixOf(reflection));
                return new Vector2(at.X, at.Y) / at.W;
            }

            static Matrix4x4 MatrixOf(WaterReflection strip) =>
                strip.Get<SceneRenderer>()!.Material!.GetMatrix("_WaterProjectMatrix");
        });
        Assert.True(Vector2.Distance(mirrored[0], mirrored[1]) < 0.001f, string.Join(" ", mirrored));
        Assert.True(Vector2.Distance(mirrored[2], mirrored[3]) < 0.001f, string.Join(" ", mirrored));
        Assert.True(Vector2.Distance(mirrored[0], mirrored[2]) > 0.05f, string.Join(" ", mirrored));
    }

    [Fact]
    public void The_light_slides_from_day_to_night_and_back()
    {
        var seen = SceneHost.Visit("town", static () =>
        {
            // A wait of 1 second and a turn of 2 make 3 seconds from one light to the other, and 6
            // for day, night and back.
            var lights = LightmapTurnManager.Instance;
            (lights.LightmapTurnAuto, lights.LightmapTurnInterval, lights.LightmapTurnDuration) = (true, 1, 2);
            var seen = new List<float>();
            for (var i = 0; i < 7; i++)
            {
                // 58 steps and the picture make samples about a second apart, so seven of them
                // cover the whole cycle.
                for (var frame = 0; frame < 58; frame++) World.StepUnseen();
                var color = SceneHost.Picture($"town-light{i}").At(Camera.Main!.WorldToScreen(new Vector3(1.5f, 0, 1)));
                seen.Add(color.R + color.G + color.B);
            }
            return seen;
        });
        var night = seen.IndexOf(seen.Min());
        Assert.True(seen.Max() > seen[night] * 2.5f, string.Join(" ", seen));
        // Half a cycle after the darkest sample it must be bright again. If night is sample 4, (4
        // + 3) % 6 picks sample 1, which is the same point of the cycle as 7 and lies within the
        // list.
        Assert.True(seen[(night + 3) % 6] > seen[night] * 2.5f, string.Join(" ", seen));
    }

    [Fact]
    public void At_night_stars_stand_over_the_lake()
    {
        var (day, night) = SceneHost.Visit("shore", static () =>
        {
            CameraSmoothManager.Instance.SetCameraFollowImme(Hero.Position,
                [1, 1, 1, 1, 1, 1.5f, 0, 50, 9, 4, 160, 2, 5, 2, 3, 3]);
            var lights = LightmapTurnManager.Instance;
            lights.TurnLightmapManually(0);
            var day = SceneHost.Picture("sky-day", 3);
            lights.TurnLightmapManually(1);
            return (Sky(day), Sky(SceneHost.Picture("sky-night", 3)));

            // Reads one point at 96% of the picture's width and height, which the camera settings
            // above leave to the sky. Only green is compared: with 0.5 by day, night must stay
            // below 0.3.
            static Color Sky(Texture picture) => picture.At(new Vector3(Screen.Size * 0.96f, 0));
        });
        Assert.True(night.G < day.G * 0.6f, $"{day} {night}");
    }

    /// <summary>
    /// Finds shadows by comparing pictures with and without the hero. In the town the pose changes
    /// and the shadow's shape must follow; in the court the map's shadow angle is turned by 90
    /// degrees and the shadow must fall that way.
    /// </summary>
    [Fact]
    public void The_shadow_moves_with_the_heros_limbs_and_falls_as_the_map_says()
    {
        var (still, moving, town) = SceneHost.Visit("town", static () =>
        {
            var bare = PictureWithoutHero("shadow-none");
            var animator = Hero.Get<Animator>()!;
            animator.Play("Idle", normalizedTime: 0);
            // With the speed at 0 the hero doesn't breathe, so only the change of pose can alter
            // the shadow.
            animator.Speed = 0;
            var still = ShadowIn(SceneHost.Picture("shadow-idle"), bare);
            animator.Play("Attack1", normalizedTime: 0.5f);
            // Applies the new pose without letting time pass, since the animator stands still.
            animator.Evaluate(0);
            return (still, ShadowIn(SceneHost.Picture("shadow-attack"), bare), World.Find("Sun")!.Forward);
        });
        Assert.True(still.Count > 10 && moving.Count > 10);
        // Counts the cells that are in just one of the two shadows. With 40 cells in the idle
        // shadow more than 10 must differ.
        Assert.True(still.Except(moving).Count() + moving.Except(still).Count() > still.Count / 4);
        var (court, way) = SceneHost.Visit("court", static () =>
        {
            var proxy = World.FindAll<SceneProxy>()[0];
            proxy._ShadowHAngle += 90;
            // The wrap is set up again after the angle was changed, before the picture that has to
            // show it.
            Surroundings.Wrap.Init(3);
            return (ShadowIn(SceneHost.Picture("shadow-court"), PictureWithoutHero("shadow-court-none")),
                Vector3.Transform(Vector3.UnitZ, Space.FromAngles(new Vector3(proxy._ShadowVAngle, proxy._ShadowHAngle, 0))));
        });
        Assert.True(FallsAlong(still, town) && FallsAlong(court, way));
        // The town's shadow must not fit the court's direction; otherwise the check above would
        // prove nothing about the map's angle.
        Assert.False(FallsAlong(still, way));

        static Texture PictureWithoutHero(string name)
        {
            var hero = Hero;
            hero.Active = false;
            var picture = SceneHost.Picture(name);
            hero.Active = true;
            return picture;
        }

        // The shadow on a grid around the hero's feet, without the part that the hero hides.
        static List<(int X, int Z)> ShadowIn(Texture picture, Texture bare)
        {
            // The grid has 33 by 33 points, an eighth of a unit apart, and so reaches 2 units to
            // each side of the hero. A point is in shadow if its green is below 80% of the bare
            // ground's: 0.5 on the ground needs less than 0.4.
            var found = new List<(int X, int Z)>();
            for (var x = -16; x <= 16; x++)
            {
                for (var z = -16; z <= 16; z++)
                {
                    if (Math.Abs(x) < 5 && z > -2) continue;
                    var place = Hero.Position + new Vector3(x, 0, z) / 8;
                    if (Brightness(picture, place) < Brightness(bare, place) * 0.8f) found.Add((x, z));
                }
            }
            return found;
        }

        static float Brightness(Texture picture, Vector3 place) => picture.At(Camera.Main!.WorldToScreen(place)).G;

        // Takes the mean offset of the shadow's cells from the hero's feet and compares its
        // direction with the light's on the ground. A product above 0.9 allows about 26 degrees
        // between them. An empty shadow makes Average throw.
        static bool FallsAlong(List<(int X, int Z)> shadow, Vector3 light) =>
            Vector2.Dot(Vector2.Normalize(new((float)shadow.Average(s => s.X), (float)shadow.Average(s => s.Z))),
                Vector2.Normalize(new(light.X, light.Z))) > 0.9f;
    }

    [Fact]
    public void The_red_frame_keeps_to_the_edges_of_every_window()
    {
        var (edges, middle) = SceneHost.Visit("court", static () =>
        {
            var (width, height) = (Screen.PixelWidth, Screen.PixelHeight);
            CameraSmoothManager.Instance.cameraMonoDanger.SwithCameraDanger(true);
            SceneHost.Picture("danger-wide");
            // The window changes its shape while the effect is on, so the frame has to adapt
            // rather than be built for the new size.
            SceneHost.Resize(900, 700);
            var picture = SceneHost.Picture("danger-narrow");
            // ToArray reads the colours at once. Left lazy, the query would use Screen.Size after
            // the window has its old size back and look in the wrong places.
            var edges = new[] { new Vector2(0.01f, 0.5f), new(0.99f, 0.5f), new(0.5f, 0.01f), new(0.5f, 0.99f) }
                .Select(place => picture.At(new Vector3(place * Screen.Size, 0))).ToArray();
            var middle = picture.At(new Vector3(Screen.Size * 0.3f, 0));
            // Restored before the assertions run, so a wrong colour doesn't leave later tests a
            // small window.
            SceneHost.Resize(width, height);
            return (edges, middle);
        });
        Assert.All(edges, static color => Assert.True(color.R > color.G * 1.4f, color.ToString()));
        Assert.False(middle.R > middle.G * 1.3f, middle.ToString());
    }

    [Fact]
    public void Every_picture_effect_is_visible_and_disappears_completely()
    {
        var changes = SceneHost.Visit("court", static () =>
        {
            var (cameras, quality) = (CameraSmoothManager.Instance, GameQualityManager.Instance);
            var changes = new Dictionary<string, (float Shown, float Left)>();
            // Slow time keeps swaying bamboo and falling leaves out of the comparison.
            Clock.TimeScale = 0.001f;
            var plain = SceneHost.Picture("effect-none", 3);
            Try("bloom", () => quality.AdvanceLevel = 1, () => quality.AdvanceLevel = 0);
            Try("blur", () => cameras.cameraMonoBlur.SetCameraBlur(9, 6, 15, new Vector2(0.5f)), cameras.cameraMonoBlur.Dispose);
            Try("gauss", () => cameras.cameraMonoBlur2.SetCameraBlur(9, 1, 3, 2, 1), cameras.cameraMonoBlur2.Dispose);
            Try("attack", () => cameras.cameraMonoDanger.SetCameraAttack(9), cameras.cameraMonoDanger.Dispose);
            Try("danger", () => cameras.cameraMonoDanger.SwithCameraDanger(true),
                () => cameras.cameraMonoDanger.SwithCameraDanger(false));
            Try("fade", static () => CameraFade.SetScreenOverlayColor(new Color(1, 1, 1, 0.5f)), CameraFade.Die);
            Try("weather",
                static () => WeatherManager.Instance.WeatherColor = new Color(0.7f, 0.85f, 1.1f),
                static () => WeatherManager.Instance.WeatherColor = Color.White);
            return changes;

            // Measures an effect twice against the same plain picture: while it is on, and after
            // it was stopped. The effects run one after another, so one that leaves traces also
            // spoils the values of those that follow.
            void Try(string name, Action start, Action stop)
            {
                start();
                var shown = Difference(plain, SceneHost.Picture("effect-" + name));
                stop();
                changes[name] = (shown, Difference(plain, SceneHost.Picture("effect-after")));
            }
        });
        Assert.All(changes, static change =>
            Assert.True(change.Value.Shown > 0.00005f && change.Value.Left < 0.00001f, change.ToString()));

        // Compares the left quarter only, since the hero in the middle breathes.
        static float Difference(Texture a, Texture b)
        {
            var sum = 0L;
            // A pixel has four bytes, so the first Width bytes of a row are a quarter of its
            // pixels: of 800 pixels in 3200 bytes, 200 are compared.
            for (var y = 0; y < a.Height; y++)
                for (var i = y * a.Width * 4; i < y * a.Width * 4 + a.Width; i++) sum += Math.Abs(a.Pixels![i] - b.Pixels![i]);
            // Width times Height is also the number of compared bytes, so the result is their mean
            // difference, from 0 to 1. Over a million bytes an effect needs a sum above 12750 to
            // count as visible and one below 2550 to count as gone.
            return sum / 255f / (a.Width * a.Height);
        }
    }
}
