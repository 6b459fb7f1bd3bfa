/*
 * Puts a figure together from assets that may come in any order, and moves it and its name plate.
 * OnCreate makes the agent; Init must follow before the first late step, since it sets the plate.
 * Init asks for the model and the parts, missing counts the open answers, and the last one calls
 * Dress. Each name asked for stays in loads until OnDestroy gives it back.
 */
using System.Numerics;
using Engine;
using GameCore.LayerExt;
using GameLoad;

namespace Client;

/// <summary>Somebody or something in the town: a dressed figure, perhaps walking, with a name over the head.</summary>
internal sealed class Townsperson : Component
{
    private static readonly Vector3 AboveHead = new(0, 2.1f, 0);

    private readonly List<(AssetType Type, string Name)> loads = [];
    private Mesh?[] skins = [];
    private Material?[] materials = [];
    private Mesh? body;
    private Template? model;
    private int missing;
    private Animator? animator;
    private NavAgent agent = null!;
    private UiText plate = null!;

    /// <summary>Whether the figure is there, or will not come.</summary>
    public bool Stands => missing == 0;

    /// <param name="speed">Units in a second.</param>
    public void Init(Look look, string name, UiText namePlate, float speed = 0)
    {
        (plate, agent.Speed) = (namePlate, speed);
        plate.Text = name;
        var parts = look.Parts.Where(static part => part.Skin > 0).ToArray();
        (skins, materials) = (new Mesh?[parts.Length], new Material?[parts.Length]);
        // A mesh and a material for each part and one model: three parts give 3 * 2 + 1 = 7. Set
        // before the first Load, since an answer can come inside the call.
        missing = parts.Length * 2 + 1;
        for (var i = 0; i < parts.Length; i++)
        {
            // A copy for each round, since the callbacks would otherwise share i and see its last
            // value.
            var place = i;
            Load<Mesh>(AssetType.ModelSkin, parts[i].Skin, mesh => skins[place] = mesh);
            Load<Material>(AssetType.ModelMat, parts[i].Material, material => materials[place] = material);
        }
        Load<Template>(AssetType.Model, look.Model, template => model = template);
    }

    public void GoTo(Vector3 place)
    {
        // If the agent doesn't accept the way, the figure is put there at once, so that it doesn't
        // stay behind.
        if (!agent.GoTo(place)) agent.Warp(place);
    }

    protected override void OnCreate()
    {
        agent = Object.Add<NavAgent>();
        (agent.Acceleration, agent.TurnSpeed, agent.StoppingDistance) = (999, 720, 0.1f);
    }

    protected override void OnLateStep()
    {
        animator?.Set("Move", agent.HasPath);
        if (Camera.Main is not { } camera) return;
        var place = camera.WorldToScreen(Object.Position + AboveHead);
        // Hidden until the assets have answered, and while the head is behind the camera, where Z
        // isn't positive.
        plate.Object.Active = missing == 0 && place.Z > 0;
        plate.Object.Position = new Vector3(MathF.Round(place.X), MathF.Round(place.Y), 0);
    }

    protected override void OnDestroy()
    {
        foreach (var (type, name) in loads) ResourceManager.Instance.UnloadAsset(type, name);
        // The merged mesh was made here and is in no asset list, and the plate hangs below the
        // panel, so both must be destroyed separately.
        body?.Destroy();
        plate.Object.Destroy();
    }

    private void Load<T>(AssetType type, int id, Action<T?> take) where T : Asset
    {
        var assets = ResourceManager.Instance;
        var name = assets.GetAssetName(type, id);
        loads.Add((type, name));
        assets.LoadAsset<T>(type, name, asset =>
        {
            take(asset);
            // A null asset counts as an answer too, so a failed load can't keep Stands false.
            // After destruction the count goes on, but nothing is built.
            if (--missing == 0 && !IsDestroyed) Dress();
        });
    }

    private void Dress()
    {
        if (model is null) return;
        var figure = model.Copy(Object);
        figure.LocalPosition = Vector3.Zero;
        // Those who stand on this layer throw shadows.
        GameLayer.SetLayer(figure, GameLayer.NPC, recursive: true);
        animator = figure.Get<Animator>();
        // One missing skin leaves the model as it came, while a missing material is replaced
        // below.
        if (skins.Length == 0 || skins.Contains(null)) return;
        var renderer = figure.GetBelow<SkinnedRenderer>()!;
        var bones = renderer.Bones.ToArray();
        renderer.Mesh = body = MeshMerger.Merge("townsperson", skins!);
        // The bones are repeated for each skin: three skins on 40 bones give a list of 120.
        renderer.Bones = [.. skins.SelectMany(_ => bones)];
        renderer.SharedMaterials = [.. materials.Select(static material => material ?? new Material())];
    }
}
