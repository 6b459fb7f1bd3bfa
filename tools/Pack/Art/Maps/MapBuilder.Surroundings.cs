using System.Numerics;
using Engine;
using GameCore.LayerExt;
using GameCore.TagExt;
using Pack.Art.Effects;
using Pack.Art.Shaders;
using Pack.Art.Studio;

namespace Pack.Art.Maps;

/// <summary>
/// The map's settings for light, weather and water, and the groups of objects that are visible only at some qualities.
/// </summary>
internal sealed partial class MapBuilder
{
    private SceneObject? group;

    /// <summary>The settings of the map, which may be changed. Light and shadow follow the time of day.</summary>
    public SceneProxy Surroundings => field ??= AddSurroundings();

    /// <summary>
    /// Puts all further objects into one of the groups of <see cref="SceneProxyObjectName"/>, until it is called with null. A
    /// group is visible only at some qualities, so walls don't belong into it.
    /// </summary>
    public void Into(string? groupName)
    {
        group = groupName is null ? null : Root.Find(groupName);
        if (groupName is null || group is not null) return;
        group = new SceneObject(groupName, Root);
        Surroundings.propNames!.Add(groupName);
        Surroundings.propValues!.Add(group);
        Surroundings.propsCount++;
    }

    /// <summary>Bakes the light of the map. With a second time of day, scripts can blend from one to the other.</summary>
    public void BakeLight(Daytime? other = null)
    {
        var sky = StageAt(day).SeeSky(SceneShaders.LightMapReach, HeightAt);
        Surroundings._LightData0 = Bake(0, day, sky);
        if (other is not null)
        {
            Surroundings._LightData1 = Bake(1, other, sky);
            var night = Stage.OpenLight(other) / Stage.OpenLight(day);
            foreach (var material in new[] { surface, earth, plants, paper, water })
                material.Set("_NightLight", new Vector4(night, 1));
        }
        (Surroundings._LightmapTurnOpen, Surroundings._LightmapTurnAuto) = (other is not null, false);
        // Last, since the sky throws no shadow.
        PutSky();
    }

    /// <summary>Water that reflects its shores and refracts the ground below it.</summary>
    public void PutWater(Mesh mesh, Vector3 at)
    {
        var surfaceOfWater = Put(mesh, at);
        surfaceOfWater.Get<MeshRenderer>()!.SharedMaterial = water;
        surfaceOfWater.Add<WaterReflection>();
        surfaceOfWater.Add<CommandBufferRefraction>();
        Surroundings._WaterOpen = true;
    }

    /// <summary>Leaves that drift down over a place all day.</summary>
    public void AddFallingLeaves(Vector3 middle, Vector3 size, float rate, Color color)
    {
        Into(SceneProxyObjectName.FX_S);
        var leaves = PutInAir("leaf", "Unlit", middle);
        Into(null);
        leaves.Object.LocalAngles = new Vector3(90, 0, 0);
        (leaves.Shape, leaves.ShapeSize) = (EmitterShape.Box, new Vector3(size.X, size.Z, size.Y));
        leaves.StartSpeed = new Spread(0.3f, 0.7f);
        (leaves.StartColor, leaves.Gravity, leaves.Drag) = (color, 0.15f, 0.2f);
        leaves.Stream(rate, new Spread(6, 9), new Spread(0.14f, 0.24f)).Turning(new Spread(-140, 140));
        (leaves.StartsFull, leaves.Duration) = (true, 8);
    }

    /// <summary>Small lights that wander over a place.</summary>
    public void AddFireflies(Vector3 middle, Vector3 size, float rate)
    {
        Into(SceneProxyObjectName.FX_H);
        var flies = PutInAir("dot", "Glow", middle);
        Into(null);
        (flies.Shape, flies.ShapeSize, flies.StartSpeed) = (EmitterShape.Box, size, new Spread(0.1f, 0.5f));
        flies.StartColor = new Color(0.85f, 1, 0.5f);
        flies.Stream(rate, new Spread(2.5f, 5), new Spread(0.1f, 0.2f));
        (flies.StartsFull, flies.Duration) = (true, 4);
    }

    /// <summary>Flames and sparks above something that burns.</summary>
    public void AddFire(Vector3 place)
    {
        var flames = PutInAir("flame", "Glow", place);
        flames.StartColor = new Color(1, 0.5f, 0.16f);
        flames.Stream(26, new Spread(0.5f, 0.9f), new Spread(0.9f, 1.5f)).Up(new Spread(1.4f, 2.6f), 6, 0.4f);
        var sparks = PutInAir("dot", "Glow", place);
        sparks.StartColor = new Color(1, 0.75f, 0.35f);
        sparks.Stream(7, new Spread(1, 2), new Spread(0.08f, 0.16f)).Up(new Spread(1, 2.4f), 20, 0.4f);
    }

    /// <summary>An emitter with one of the pictures of effects, glowing or lit by the scene.</summary>
    private ParticleEmitter PutInAir(string picture, string shader, Vector3 at)
    {
        var materialName = $"{shader} {picture}";
        if (assets.Find(a => a.Name == materialName) is not Material material)
        {
            material = new Material(others.At<Shader>("shader#" + shader))
            {
                Name = materialName,
                MainTexture = Light.Make(picture),
            };
            assets.AddRange([material, material.MainTexture]);
        }
        var emitter = new SceneObject(picture, group ?? Root) { LocalPosition = at, Layer = GameLayer.GetLayer(GameLayer.Scene) }
            .Add<ParticleEmitter>();
        (emitter.SharedMaterial, emitter.Shape, emitter.StartSpeed) = (material, EmitterShape.Point, 0);
        return emitter;
    }

    private void PutSky()
    {
        var across = new MeshBuilder()
            .Quad(area.Min, area.Min with { Y = area.Max.Y }, area.Max, area.Max with { Y = area.Min.Y }).Build("sky");
        var material = new Material(others.At<Shader>("shader#Scene/Sky")) { Name = "heaven" };
        assets.AddRange([across, material]);
        var sky = new SceneObject("sky", Root) { Layer = GameLayer.GetLayer(GameLayer.Scene) }.Add<MeshRenderer>();
        (sky.Mesh, sky.SharedMaterial) = (across, material);
    }

    private void AddShine(SceneObject o, Vector3 place)
    {
        var before = group;
        Into(SceneProxyObjectName.FX_S);
        var light = PutInAir("glow", "Glow", o.PointToWorld(place)).Lasting(2.2f);
        (light.Object.Name, light.StartColor, light.Loops) = ("Shine", new Color(1, 0.55f, 0.26f, 0.5f), false);
        group = before;
    }

    private void AddDaylight()
    {
        day.AddTo(Root);
        (Surroundings._ShadowVAngle, Surroundings._ShadowHAngle) = (day.SunAngles.X, day.SunAngles.Y);
    }

    /// <summary>
    /// The objects that throw baked shadows. The groups of props do not: low quality hides them, but their shadows would remain.
    /// </summary>
    private Stage StageAt(Daytime time)
    {
        var stage = new Stage(time);
        foreach (var part in Root.Children)
            if (!Surroundings.propValues!.Contains(part)) stage.Add(part);
        return stage;
    }

    private SceneLightingData Bake(int id, Daytime time, float[] sky)
    {
        var texture = StageAt(time).BakeGround($"light {id}", SceneShaders.LightMapReach, day, sky, HeightAt);
        assets.Add(texture);
        return new SceneLightingData
        {
            lightmapId = id,
            lightmap = texture,
            fogColor = time.Fog,
            fogStartDistance = time.FogStart,
            fogEndDistance = time.FogEnd,
        };
    }

    private SceneProxy AddSurroundings()
    {
        Root.Tag = GameTag.Scene;
        var proxy = Root.Add<SceneProxy>();
        (proxy._BloomIntensity, proxy._BloomSize) = (1.4f, 2.2f);
        return proxy;
    }
}
