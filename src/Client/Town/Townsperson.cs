using System.Numerics;
using Engine;
using GameLoad;

namespace Client;

/// <summary>Somebody in the town: a dressed figure that walks, with a name over the head.</summary>
internal sealed class Townsperson : Component
{
    private const int Model = 1001;
    private const int Robes = 3;
    private static readonly Vector3 AboveHead = new(0, 2.1f, 0);

    private readonly List<Mesh> parts = [];
    private int missingParts;
    private Template? model;
    private Animator? animator;
    private NavAgent agent = null!;
    private UiText? plate;

    public bool IsWalking => agent.HasPath;

    /// <summary>Dresses the figure by the role's number, so that the same one always looks alike.</summary>
    public void Init(long role, string name, UiText? namePlate)
    {
        plate = namePlate;
        if (plate is not null) plate.Text = name;
        var assets = ResourceManager.Instance;
        int[] skins = [1001 + (int)(role % Robes), 1101, role % 2 == 0 ? 1201 : 1301];
        missingParts = skins.Length;
        foreach (var skin in skins)
            assets.LoadAsset<Mesh>(AssetType.ModelSkin, assets.GetAssetName(AssetType.ModelSkin, skin), TakePart);
        assets.LoadAsset<Template>(AssetType.Model, assets.GetAssetName(AssetType.Model, Model), loaded =>
        {
            model = loaded;
            Dress();
        });
    }

    public void GoTo(Vector3 place)
    {
        if (!agent.GoTo(place)) agent.Warp(place);
    }

    public void Stop() => agent.Stop();

    protected override void OnCreate()
    {
        agent = Object.Add<NavAgent>();
        (agent.Speed, agent.Acceleration, agent.TurnSpeed, agent.StoppingDistance) = (3.5f, 999, 720, 0.1f);
    }

    protected override void OnLateStep()
    {
        animator?.Set("Move", agent.HasPath);
        if (plate is null || Camera.Main is not { } camera) return;
        var place = camera.WorldToScreen(Object.Position + AboveHead);
        plate.Object.Active = place.Z > 0;
        plate.Object.Position = new Vector3(MathF.Round(place.X), MathF.Round(place.Y), 0);
    }

    protected override void OnDestroy() => plate?.Object.Destroy();

    private void TakePart(Mesh? part)
    {
        if (part is not null) parts.Add(part);
        missingParts--;
        Dress();
    }

    private void Dress()
    {
        if (IsDestroyed || model is null || missingParts > 0) return;
        var figure = model.Copy(Object);
        figure.LocalPosition = Vector3.Zero;
        var skin = figure.GetBelow<SkinnedRenderer>()!;
        var bones = skin.Bones.ToArray();
        skin.Mesh = MeshMerger.Merge("townsperson", parts);
        skin.Bones = [.. parts.SelectMany(_ => bones)];
        skin.SharedMaterials = [.. parts.Select(static _ => new Material())];
        animator = figure.Get<Animator>();
    }
}
