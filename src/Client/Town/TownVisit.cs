/*
 * Keeps a city filled from the server's packets and the scene's events. Receive stores the hero's
 * arrival and the others on the map, even before the scene has loaded. Arrive builds the panel and
 * the figures from what was stored, and Leave takes them down. A hero that isn't null means that
 * the city stands: only then do clicks move him, newcomers get a figure at once and his place is
 * reported.
 */
using System.Numerics;
using Engine;
using GameCore.LayerExt;
using GameData;
using GameEvent;
using GameLoad;
using MORV.SceneExt;

namespace Client;

/// <summary>
/// Fills a city with those who are there, and lets the player walk where he clicks. The scripts log in and change scenes; cities that
/// do this themselves will take its place.
/// </summary>
internal sealed class TownVisit : Component
{
    private const string PanelName = "Prefab/UI/Visit/VisitPanel";
    /// <summary>
    /// Seconds that must pass between two reports, so at most five go out in a second.
    /// </summary>
    private const float ReportInterval = 0.2f;

    /// <summary>The server counts speeds in hundredths of a unit.</summary>
    private const float SpeedUnits = 100;

    /// <summary>Who else is on the map, known before it has loaded.</summary>
    private readonly Dictionary<long, p_map_role> others = [];
    /// <summary>
    /// The figures of roles by their id, the hero's among them. Residents from the table are not in
    /// here; they go with the crowd.
    /// </summary>
    private readonly Dictionary<long, Townsperson> people = [];
    private readonly CProto codec = new();
    /// <summary>
    /// The parent of roles and residents alike, so that Leave can remove them together.
    /// </summary>
    private SceneObject? crowd;
    private VisitPanel? panel;
    private Townsperson? hero;
    /// <summary>
    /// The latest packet about the hero's own arrival. Arrive needs its role and map, and does
    /// nothing without it.
    /// </summary>
    private m_map_enter_toc? arrival;
    private Vector3 reported;
    private float sinceReport;

    protected override void OnCreate()
    {
        Object.SurvivesSceneChange = true;
        CoreDispatcher.AddEventListener<string, object, object, object>(CoreDispatcher.DispatchToLuaEvent, Hear);
        CoreDispatcher.AddEventListener(CoreEvent.SCENE_ENTER_SCENE, Arrive);
        CoreDispatcher.AddEventListener(CoreEvent.SCENE_START_CHANGE_SCENE, Leave);
        // True while a figure below the crowd still waits for an asset. Without a crowd it is
        // false.
        LoadingPanel.IsSceneFilling = () => crowd.Exists() && crowd.Children.ToArray().Any(static one => one.Get<Townsperson>() is { Stands: false });
    }

    protected override void OnDestroy()
    {
        // Taken off again, since the static dispatcher would otherwise go on calling a destroyed
        // component.
        CoreDispatcher.RemoveEventListener<string, object, object, object>(CoreDispatcher.DispatchToLuaEvent, Hear);
        CoreDispatcher.RemoveEventListener(CoreEvent.SCENE_ENTER_SCENE, Arrive);
        CoreDispatcher.RemoveEventListener(CoreEvent.SCENE_START_CHANGE_SCENE, Leave);
        LoadingPanel.IsSceneFilling = null;
    }

    protected override void OnStep()
    {
        if (hero is null) return;
        foreach (var touch in Input.Touches)
            if (touch.Phase == TouchPhase.Began && !UiEvents.IsPointerOverUi(touch.Id)) WalkTo(touch.Position);
        Report();
    }

    private void Hear(string name, object? first, object? second, object? third)
    {
        // The first two bytes are the id, high byte first, and the rest is the body: 3 and 233
        // give 3 * 256 + 233 = 1001.
        if (name == CoreEvent.C2L_PROTO_TO_LUA && first is byte[] packet) Receive(packet[0] << 8 | packet[1], packet[2..]);
    }

    private void WalkTo(Vector2 place)
    {
        // A mask with one bit, so that the ray looks for the ground and not for the figures, which
        // stand on another layer.
        var ground = 1u << GameLayer.GetLayer(GameLayer.Ground);
        if (Camera.Main is { } camera && Collisions.Ray(camera.ScreenRay(place), 200, ground, out var hit)) hero!.GoTo(hit.Point);
    }

    private void Receive(int id, byte[] body)
    {
        // An id without a type is still shown on the panel, with a question mark, but not decoded.
        var type = MessageCatalogue.Find(id)?.toc;
        panel.IfExists()?.ShowPacket($"<color=#4D8FA6>▼ {id}</color> {type?.Name ?? "?"}  {body.Length}");
        if (type is null) return;
        switch (codec.DecodeProto(new ByteStream(body), type))
        {
            // Replaces what was known of the last map. Leave doesn't clear others, so a list that
            // comes before the scene has loaded is kept for Arrive.
            case m_map_enter_toc enter when enter.return_self:
                arrival = enter;
                others.Clear();
                foreach (var role in enter.other_roles ?? []) others[role.role_id] = role;
                break;
            case m_map_enter_toc newcomers:
                foreach (var role in newcomers.other_roles ?? [])
                {
                    // Stored in any case: before the city stands, Arrive makes the figure from
                    // this record.
                    others[role.role_id] = role;
                    if (hero is not null) Add(role);
                }
                break;
            case m_map_move_toc move:
                // A figure walks to the new place. Without one, only the record changes, so that
                // Arrive puts the role where it was last.
                if (people.TryGetValue(move.role_id, out var walker)) walker.GoTo(new Vector3(move.x, move.y, move.z));
                else if (others.TryGetValue(move.role_id, out var role)) role.pos = new p_pos { tx = move.x, ty = move.y, tz = move.z };
                break;
            case m_map_role_quit_toc quit:
                others.Remove(quit.role_id);
                if (people.Remove(quit.role_id, out var left)) left.Object.Destroy();
                break;
        }
    }

    private void Arrive()
    {
        var scenes = ScenesManager.Instance;
        if (scenes.currSceneType != SceneType.City || arrival is null) return;
        // A damaged scene has nothing to stand on; its error was logged.
        if (World.Find("ground") is null) return;
        // The panel and the crowd come before the figures, since Add takes a name plate from the
        // one and a parent from the other.
        OpenPanel();
        crowd = new SceneObject("People");
        hero = Add(arrival.map_role!);
        foreach (var role in others.Values) Add(role);
        foreach (var row in ConfigHelper<ConfigSerDataSceneEntity>.Default)
            if (row.BornScene == arrival.map_id) AddResident(row);
        CameraSmoothManager.Instance.SetCameraFollowMainTarget(hero.Object);
        CameraSmoothManager.Instance.SetCameraFollowImme(hero.Object.Position, scenes.GetConfigScene(arrival.map_id)!.Camera);
    }

    private void Leave()
    {
        crowd?.Destroy();
        people.Clear();
        // Stops clicks and reports, and lets newcomers only be stored until the next Arrive.
        hero = null;
        if (!panel.Exists()) return;
        // The component sits on the Canvas, so its parent, the template's copy, has to go. The
        // asset is given back after that.
        panel.Object.Parent!.Destroy();
        ResourceManager.Instance.UnloadAsset(AssetType.UIPrefab, PanelName);
    }

    private void OpenPanel() =>
        // Templates load inside the call.
        ResourceManager.Instance.LoadAsset<Template>(AssetType.UIPrefab, PanelName,
            template => panel = template!.Copy().Find("Canvas")!.Add<VisitPanel>());

    private Townsperson Add(p_map_role role)
    {
        // A role that is announced again gets a new figure in place of the old one, so that an id
        // never has two.
        if (people.Remove(role.role_id, out var known)) known.Object.Destroy();
        var place = role.pos is { } p ? new Vector3(p.tx, p.ty, p.tz) : Vector3.Zero;
        var person = new SceneObject(role.role_id.ToString(), crowd) { Position = place }.Add<Townsperson>();
        // Add has run OnCreate by now, which made the agent that takes the speed. A
        // move_speed_peace of 350 becomes 3.5 units a second.
        person.Init(Look.Of(role.fashion!), role.role_name, panel!.MakeNamePlate(), role.move_speed_peace / SpeedUnits);
        return people[role.role_id] = person;
    }

    /// <summary>Who and what always stands here.</summary>
    private void AddResident(ConfigSerDataSceneEntity row)
    {
        // An empty CharIdArr asks for the default id. A row whose character isn't in the table
        // gets no figure.
        if (ConfigHelper<ConfigSerDataChar>.Default[row.CharIdArr.FirstOrDefault()] is not { } character) return;
        var place = new Vector3(row.BornPos);
        var resident = new SceneObject(row.Name, crowd) { Position = place, Angles = new Vector3(0, row.BornFace, 0) };
        resident.Add<Townsperson>().Init(Look.Of(character), row.Name, panel!.MakeNamePlate());
    }

    private void Report()
    {
        // Time also adds up while the hero stands, so his first step after a rest is reported
        // without delay. It starts again at 0 only when a report goes out.
        sinceReport += Clock.FrameTime;
        var place = hero!.Object.Position;
        if (sinceReport < ReportInterval || Space.Same(place, reported)) return;
        (sinceReport, reported) = (0, place);
        var message = new m_map_move_tos { map_id = arrival!.map_id, x = place.X, y = place.Y, z = place.Z };
        panel!.ShowPacket($"<color=#D9B66A>▲ {CProto.IdOf(message)}</color> {message.GetType().Name}");
        NetAppLayer.Instance.SendTos(message);
    }
}
