using System.Numerics;
using Engine;
using GameCore.LayerExt;
using GameCore.TagExt;
using Pack.Art.Effects;
using Pack.Art.Shaders;
using Pack.Art.Studio;

namespace Pack.Art.Maps;

/// <summary>What the client is told of a map's light, weather and water, and which of its things show at which quality.</summary>
internal sealed partial class MapBuilder
{
    private SceneObject? group;

    /// <summary>The map's wishes, to be changed at will. Light and shadow follow <see cref="Light"/>.</summary>
    public SceneProxy Surroundings => field ??= AddSurroundings();

    /// <summary>
    /// What is put from now on belongs to one of <see cref="SceneProxyObjectName"/>'s groups: it shows only at some qualities, so walls
    /// lie elsewhere. Null ends it.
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

    /// <summary>
    /// Works out what the map's sun leaves in the shade. With another time of day besides the map slides from one to the other and back.
    /// </summary>
    public void BakeLight(Daytime? other = null)
    {
        var sun = Root.GetBelow<Daylight>()!;
        var day = new Daytime
        {
            SunAngles = sun.Object.LocalAngles,
            Sun = sun.SunColor,
            SkyLight = sun.SkyLight,
            Fog = sun.FogColor,
            FogStart = sun.FogStart,
            FogEnd = sun.FogEnd,
        };
        Surroundings._LightData0 = Bake(0, day, day);
        if (other is null) return;
        Surroundings._LightData1 = Bake(1, other, day);
        Surroundings._LightmapTurnOpen = true;
    }

    /// <summary>All lanterns of the map burn, with a halo where the player wants so much.</summary>
    public void LightLanterns()
    {
        var paper = new Material(others.At<Shader>("shader#Scene/Surface")) { Name = "paper" };
        paper.Set("_Glow", 0.8f);
        assets.Add(paper);
        Into(SceneProxyObjectName.FX_S);
        foreach (var (mesh, renderers) in Root.GetAllBelow<MeshRenderer>().GroupBy(static r => r.Mesh!).Select(static g => (g.Key, g.ToList())))
        {
            var lights = Lanterns.Part(mesh);
            if (lights.Count == 0) continue;
            foreach (var renderer in renderers)
            {
                renderer.SharedMaterials = [surface, paper];
                foreach (var light in lights)
                {
                    var halo = PutInAir("glow", "Glow", renderer.Object.PointToWorld(light)).Lasting(2.6f);
                    (halo.StartColor, halo.Loops) = (new Color(1, 0.55f, 0.26f, 0.5f), false);
                }
            }
        }
        Into(null);
    }

    /// <summary>Something light: an emitter with one of the effects' pictures, as light or as colour.</summary>
    public ParticleEmitter PutInAir(string picture, string shader, Vector3 at)
    {
        var name = $"{shader} {picture}";
        if (assets.Find(a => a.Name == name) is not Material material)
        {
            var texture = Effects.Light.Make(picture);
            material = new Material(others.At<Shader>("shader#" + shader)) { Name = name, MainTexture = texture };
            assets.AddRange([texture, material]);
        }
        var emitter = new SceneObject(picture, group ?? Root) { LocalPosition = at }.Add<ParticleEmitter>();
        emitter.Object.Layer = GameLayer.GetLayer(GameLayer.Scene);
        (emitter.SharedMaterial, emitter.Shape, emitter.StartSpeed) = (material, EmitterShape.Point, 0);
        return emitter;
    }

    /// <summary>Water that mirrors its shores and bends what lies below it.</summary>
    public void PutWater(Mesh mesh, Vector3 at)
    {
        var water = Put(mesh, at);
        var material = new Material(others.At<Shader>("shader#Scene/Water")) { Name = "water" };
        assets.Add(material);
        water.Get<MeshRenderer>()!.SharedMaterial = material;
        water.Add<WaterReflection>();
        water.Add<CommandBufferRefraction>();
        Surroundings._WaterOpen = true;
    }

    private SceneLightingData Bake(int id, Daytime day, Daytime byDay)
    {
        var texture = new Stage(day).Add(Root).BakeGround($"light {id}", SceneShaders.LightMapReach, byDay);
        assets.Add(texture);
        return new SceneLightingData
        {
            lightmapId = id,
            lightmap = texture,
            fogColor = day.Fog,
            fogStartDistance = day.FogStart,
            fogEndDistance = day.FogEnd,
        };
    }

    private SceneProxy AddSurroundings()
    {
        Root.Tag = GameTag.Scene;
        var wishes = Root.Add<SceneProxy>();
        (wishes._BloomIntensity, wishes._BloomSize, wishes._BloomIteration) = (1.4f, 1, 3);
        return wishes;
    }
}
