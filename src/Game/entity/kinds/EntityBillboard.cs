/*
 * Shows posters in turn, each for its own time. `InitConfig` builds the list from the rows that
 * `CanUse` accepts, when the data is set and again when the model has loaded. From then on the
 * global timer drives `ChangeTexture` until `StopPlay`.
 */
using System.Globalization;

namespace MORV.EntityExt;

/// <summary>A board in the city whose posters change. The poster is equipped like a weapon.</summary>
public sealed class EntityBillboard : EntityBase
{
    /// <summary>The poster that is shown only while there are VIPs.</summary>
    private const int VipPoster = 6013301;

    private readonly List<PlayInfo> _playList = [];
    private ConfigSerDataSceneEntity? _sceneEntityConfig;
    /// <summary>
    /// The index in `_playList` of the poster shown; `_dura` is the time in seconds it has been
    /// counted for.
    /// </summary>
    private int _cnt;
    private float _dura;

    public enum CheckType
    {
        FromTo,
    }

    public void InitConfig()
    {
        _playList.Clear();
        foreach (var id in _sceneEntityConfig?.Billboards ?? [])
        {
            if (ConfigHelper<ConfigSerDataBillboard>.Default[id] is { } row && CanUse(row))
                _playList.Add(new PlayInfo(PosterOf(row), row.Dura));
        }
        // With an empty list nothing is equipped, and `_cnt` stays unused.
        if (_playList.Count == 0) return;
        // The new list may be shorter: index 4 with 3 posters left becomes 2.
        _cnt = Math.Min(_cnt, _playList.Count - 1);
        Show();
    }

    public void BeginPlay() => GlobalTimer.Instance.AddUpdateAction(ChangeTexture);

    public void StopPlay()
    {
        // Without this the timer would keep calling a disposed board. The reset lets the next play
        // start at the first poster.
        GlobalTimer.Instance.RemoveUpdateAction(ChangeTexture);
        (_dura, _cnt) = (0, 0);
    }

    [NotForScripts]
    public static bool CanUse(ConfigSerDataBillboard row)
    {
        // The level bounds are inclusive, and a row with fewer than two bounds is refused. The VIP
        // rule looks at the default poster, not at the one for the hero's class.
        var player = Global.Instance;
        return row.Level is [var least, var most, ..] && player.level >= least && player.level <= most
            && (player.openVip || row.DefaultTexture != VipPoster) && CheckTime(row.FromTo, CheckType.FromTo);
    }

    public void ChangeTexture(float dt)
    {
        // With times 5 and 3, the second poster comes after 5 s and the first returns 3 s later.
        // Time beyond the limit isn't carried over.
        if (_playList.Count == 0 || (_dura += dt) < _playList[_cnt].dura) return;
        (_dura, _cnt) = (0, (_cnt + 1) % _playList.Count);
        Show();
    }

    /// <summary>Whether the server's time is between two times.</summary>
    public static bool CheckTime(string[]? times, CheckType type)
    {
        // Missing or unreadable times count as outside the range, and both ends are exclusive.
        if (type != CheckType.FromTo || times is not [var first, var last, ..]) return false;
        var now = TimeUtil.GetNowTime();
        return DateTime.TryParse(first, CultureInfo.InvariantCulture, out var from)
            && DateTime.TryParse(last, CultureInfo.InvariantCulture, out var to) && from < now && now < to;
    }

    protected override void InitDataByType(EntityData data)
    {
        _sceneEntityConfig = data.configId > 0 ? SceneLocalEntityManager.Instance.GetConfig(data.configId) : null;
        BoxCtrl!.InitBoxCtrl(data.boxSize, OnBoxEnter, null, OnBoxExit, isTrigger: true, isScriptEnabled: true);
        BuildModel(data.modelEffect);
        InitConfig();
    }

    protected override void OnModelLoaded(Animator? animator)
    {
        InitConfig();
        AnimatorCtrl!.InitAnimator(animator);
        ShowPlate(_sceneEntityConfig);
        BeginPlay();
        CoreDispatcher.Dispatch(CoreEvent.ENTITY_NPC_MODEL_LOADED, gid);
    }

    protected override void OnDisposeByType() => StopPlay();

    /// <summary>The poster for the own hero's class; of several the last one counts.</summary>
    private static int PosterOf(ConfigSerDataBillboard row)
    {
        // Entries without a partner in the other array are ignored. Classes [1, 2, 1] with posters
        // [10, 20, 30] give 30 for class 1.
        var (heroes, posters) = (row.HeroType ?? [], row.HeroTexture ?? []);
        for (var i = Math.Min(heroes.Length, posters.Length) - 1; i >= 0; i--)
            if (heroes[i] == Global.Instance.heroType) return posters[i];
        return row.DefaultTexture;
    }

    private void Show() => SetWeapon(entityData.weaponSkinId, _playList[_cnt].matId);

    public readonly record struct PlayInfo(int matId, float dura);
}
