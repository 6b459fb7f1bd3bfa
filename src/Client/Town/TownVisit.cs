using System.Numerics;
using Engine;
using GameCore.LayerExt;
using GameData;
using GameEvent;
using GameLoad;

namespace Client;

/// <summary>
/// The player's stay in the town: answers the server as the scripts would, shows who is there, and walks where the player clicks.
/// </summary>
internal sealed class TownVisit : Component
{
    private const float ReportInterval = 0.2f;

    /// <summary>The server counts speeds in hundredths of a unit.</summary>
    private const float SpeedUnits = 100;

    private readonly Dictionary<long, Townsperson> people = [];
    private readonly CProto codec = new();
    private Townsperson? hero;
    private ConfigSerDataScene? scene;
    private int map;
    private Vector3 reported;
    private float sinceReport;

    public VisitPanel Panel { get; set; } = null!;

    /// <summary>Takes the events that go to the scripts.</summary>
    public void Hear(string name, object? first, object? second, object? third)
    {
        if (name == CoreEvent.SOCKET_CONNECT_SUCCESS_TO_LUA)
        {
            // A resumed session goes on where it was; only a new one logs in.
            if (hero is null) LoginManager.Instance.LoginServer("visitor", 1);
        }
        else if (name == CoreEvent.LOGIN_RESET_LOGIN)
        {
            LeaveTown();
        }
        else if (name == CoreEvent.C2L_PROTO_TO_LUA && first is byte[] packet)
        {
            Receive(packet[0] << 8 | packet[1], packet[2..]);
        }
    }

    protected override void OnStep()
    {
        if (hero is null) return;
        foreach (var touch in Input.Touches)
            if (touch.Phase == TouchPhase.Began && !UiEvents.IsPointerOverUi(touch.Id)) WalkTo(touch.Position);
        Report();
    }

    private void WalkTo(Vector2 place)
    {
        var ground = 1u << GameLayer.GetLayer(GameLayer.Ground);
        if (Camera.Main is { } camera && Collisions.Ray(camera.ScreenRay(place), 200, ground, out var hit)) hero!.GoTo(hit.Point);
    }

    private void Receive(int id, byte[] body)
    {
        var type = MessageCatalogue.Find(id)?.toc;
        Panel.ShowPacket($"<color=#4D8FA6>▼ {id}</color> {type?.Name ?? "?"}  {body.Length}");
        if (type is null) return;
        switch (codec.DecodeProto(new ByteStream(body), type))
        {
            case m_client_login_toc { roles: [var role, ..] }:
                Send(new m_client_select_tos { role_id = role.role_id });
                break;
            case m_map_enter_toc enter when enter.return_self: EnterTown(enter); break;
            case m_map_enter_toc newcomers: Add(newcomers.other_roles); break;
            case m_map_move_toc move when people.TryGetValue(move.role_id, out var walker):
                walker.GoTo(new Vector3(move.x, move.y, move.z));
                break;
            case m_map_role_quit_toc quit when people.Remove(quit.role_id, out var left): left.Object.Destroy(); break;
        }
    }

    private void EnterTown(m_map_enter_toc enter)
    {
        LeaveTown();
        map = enter.map_id;
        scene = ConfigHelper<ConfigSerDataScene>.Default[map]!;
        var assets = ResourceManager.Instance;
        assets.LoadScene(assets.GetAssetName(AssetType.Scene, scene.SceneName), scene.SceneName, () =>
        {
            hero = Add(enter.map_role!);
            Add(enter.other_roles);
            foreach (var row in ConfigHelper<ConfigSerDataSceneEntity>.Default)
                if (row.BornScene == map) AddResident(row);
            new SceneObject("Camera").Add<TownCamera>().Follow(hero.Object, scene);
            PlayMusic(scene.BgMusic);
            hero.Object.Add<SunShadow>();
            World.Find("ground")!.Get<MeshRenderer>()!.SharedMaterial = new Material(SunShadow.Ground);
            Panel.Arrive();
        });
    }

    /// <summary>Only a scene that was given back is loaded anew.</summary>
    private void LeaveTown()
    {
        if (scene is not null)
            ResourceManager.Instance.UnloadAsset(AssetType.Scene, ResourceManager.Instance.GetAssetName(AssetType.Scene, scene.SceneName));
        (scene, hero) = (null, null);
        people.Clear();
    }

    private static void PlayMusic(int id)
    {
        if (ConfigHelper<ConfigSerDataAudio>.Default[id] is not { } music) return;
        var assets = ResourceManager.Instance;
        assets.LoadAsset<SoundClip>(AssetType.Music, assets.GetAssetName(AssetType.Music, music.Path), clip =>
        {
            var source = new SceneObject("Music").Add<SoundSource>();
            (source.Clip, source.Loops, source.Volume) = (clip, true, 0);
            source.Play();
            source.TweenValue(0, music.Volume, 5, volume => source.Volume = volume);
        });
    }

    private void Add(p_map_role[]? roles)
    {
        foreach (var role in roles ?? []) Add(role);
    }

    private Townsperson Add(p_map_role role)
    {
        if (people.Remove(role.role_id, out var known)) known.Object.Destroy();
        var place = role.pos is { } p ? new Vector3(p.tx, p.ty, p.tz) : Vector3.Zero;
        var person = new SceneObject(role.role_id.ToString()) { Position = place }.Add<Townsperson>();
        person.Init(Look.Of(role.fashion!), role.role_name, MakeNamePlate(), role.move_speed_peace / SpeedUnits);
        return people[role.role_id] = person;
    }

    /// <summary>Who and what always stands here.</summary>
    private void AddResident(ConfigSerDataSceneEntity row)
    {
        if (ConfigHelper<ConfigSerDataChar>.Default[row.CharIdArr[0]] is not { } character) return;
        var place = new Vector3(row.BornPos);
        var resident = new SceneObject(row.Name) { Position = place, Angles = new Vector3(0, row.BornFace, 0) };
        resident.Add<Townsperson>().Init(Look.Of(character), row.Name, MakeNamePlate());
    }

    private UiText MakeNamePlate()
    {
        var plate = Panel.Names.Child(0).Copy(Panel.Names);
        plate.Active = true;
        return plate.Get<UiText>()!;
    }

    private void Report()
    {
        sinceReport += Clock.FrameTime;
        var place = hero!.Object.Position;
        if (sinceReport < ReportInterval || Space.Same(place, reported)) return;
        (sinceReport, reported) = (0, place);
        Send(new m_map_move_tos { map_id = map, x = place.X, y = place.Y, z = place.Z });
    }

    private void Send(BaseToSC message)
    {
        Panel.ShowPacket($"<color=#D9B66A>▲ {CProto.IdOf(message)}</color> {message.GetType().Name}");
        NetAppLayer.Instance.SendTos(message);
    }
}
