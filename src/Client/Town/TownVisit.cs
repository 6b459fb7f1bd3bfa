using System.Numerics;
using Engine;
using GameCore.LayerExt;
using GameData;
using GameEvent;
using GameLoad;
using MORV.EntityExt;
using MORV.SceneExt;

namespace Client;

/// <summary>What a city still lacks: the names over heads, and a look at what goes over the wire.</summary>
internal sealed class TownVisit : Component
{
    private const string PanelName = "Prefab/UI/Visit/VisitPanel";
    private static readonly Vector3 AboveHead = new(0, 2.1f, 0);

    private readonly Dictionary<long, UiText> plates = [];
    private VisitPanel? panel;

    protected override void OnCreate()
    {
        Object.SurvivesSceneChange = true;
        CoreDispatcher.AddEventListener<string, object, object, object>(CoreDispatcher.DispatchToLuaEvent, Hear);
        CoreDispatcher.AddEventListener(CoreEvent.SCENE_ENTER_SCENE, Arrive);
        CoreDispatcher.AddEventListener(CoreEvent.SCENE_START_CHANGE_SCENE, Leave);
    }

    protected override void OnDestroy()
    {
        CoreDispatcher.RemoveEventListener<string, object, object, object>(CoreDispatcher.DispatchToLuaEvent, Hear);
        CoreDispatcher.RemoveEventListener(CoreEvent.SCENE_ENTER_SCENE, Arrive);
        CoreDispatcher.RemoveEventListener(CoreEvent.SCENE_START_CHANGE_SCENE, Leave);
    }

    protected override void OnLateStep()
    {
        if (!panel.Exists() || Camera.Main is not { } camera) return;
        var present = EntityManager.Instance.GetAllEntity().Where(static one => one.entityData.name is { Length: > 0 }).ToDictionary(static one => one.gid);
        foreach (var gone in plates.Keys.Where(gid => !present.ContainsKey(gid)).ToArray())
        {
            plates[gone].Object.Destroy();
            plates.Remove(gone);
        }
        foreach (var (gid, entity) in present)
        {
            if (!plates.TryGetValue(gid, out var plate)) plates[gid] = plate = panel.MakeNamePlate();
            var place = camera.WorldToScreen(entity.position + AboveHead);
            plate.Text = entity.entityData.name!;
            plate.Object.Active = place.Z > 0;
            plate.Object.Position = new Vector3(MathF.Round(place.X), MathF.Round(place.Y), 0);
        }
    }

    private void Hear(string name, object? first, object? second, object? third)
    {
        if (name != CoreEvent.C2L_PROTO_TO_LUA || first is not byte[] packet) return;
        var id = packet[0] << 8 | packet[1];
        panel.IfExists()?.ShowPacket($"<color=#4D8FA6>▼ {id}</color> {MessageCatalogue.Find(id)?.toc?.Name ?? "?"}  {packet.Length - 2}");
    }

    private void Arrive()
    {
        if (ScenesManager.Instance.currSceneType != SceneType.City) return;
        // Templates load inside the call.
        ResourceManager.Instance.LoadAsset<Template>(AssetType.UIPrefab, PanelName,
            template => panel = template!.Copy().Find("Canvas")!.Add<VisitPanel>());
    }

    private void Leave()
    {
        plates.Clear();
        if (!panel.Exists()) return;
        panel.Object.Parent!.Destroy();
        ResourceManager.Instance.UnloadAsset(AssetType.UIPrefab, PanelName);
    }
}
