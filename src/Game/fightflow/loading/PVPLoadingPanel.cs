/*
 * Builds the cards from the request's fighters and then keeps them moving. StartLoad parts the
 * pets from the fighters, splits the fighters by camp and has ShowSide copy the card template for
 * each, or show a monster's picture for a side without players. After that OnStep writes the
 * seconds left and advances the cards, while Finish passes the server's reports on to them.
 * OnCreate has to run before StartLoad, which reads the element list fetched there. The panel
 * doesn't close itself: LoadingManager destroys it.
 */
using System.Globalization;

/// <summary>
/// Shows the two sides of a fight to each other while it loads: a card for each fighter, and the longest time that is left.
/// </summary>
public sealed class PVPLoadingPanel : Component
{
    private const int LeftCamp = 1;
    private const string PictureFolder = "UI/Textures/PvpLoading/";

    private readonly List<PVPLoadingPlayer> players = [];
    private ElementList parts = null!;
    private UiText m_timeTxt = null!;

    /// <summary>The latest start of the fight, in seconds of the server's clock.</summary>
    private int latestStart;
    /// <summary>
    /// -1 can't equal the remaining seconds, which stop at 0, so the first step writes the text
    /// even if no time is left.
    /// </summary>
    private int shownSeconds = -1;

    /// <summary>Indices in the template's element list.</summary>
    private enum Part
    {
        /// <summary>
        /// ObjectOf casts a member to its index, so the order must match the template; moving or
        /// inserting a member makes the later ones point at other objects.
        /// </summary>
        Time,
        RightGroup,
        RightItem,
        Right,
        Mask,
        LeftGroup,
        LeftItem,
        Left,
        LeftMonsterPlace,
        RightMonsterPlace,
        MonsterPicture,
        MonsterBack,
        MonsterName,
    }

    public void StartLoad(LoadingData loadingData)
    {
        foreach (var hidden in new[] { Part.RightGroup, Part.RightItem, Part.LeftGroup, Part.LeftItem, Part.MonsterPicture })
            ObjectOf(hidden).Active = false;
        var fighters = loadingData.Fighters.WithoutGaps();
        // Keyed by owner, so ShowSide finds a fighter's pets by role_id; a fighter without pets
        // gets an empty sequence.
        var pets = fighters.Where(static one => FightHelper.IsPet(one)).ToLookup(static one => one.owner_id);
        var sides = fighters.Where(static one => !FightHelper.IsPet(one)).ToLookup(static one => one.camp == LeftCamp);
        var type = ConfigHelper<ConfigSerDataFightType>.Default.Find((int)loadingData.fightType);
        ShowSide(sides[true], pets, type, Part.Left, Part.LeftItem, Part.LeftMonsterPlace, "hodi");
        ShowSide(sides[false], pets, type, Part.Right, Part.RightItem, Part.RightMonsterPlace, "landi");
        // With a swap at 1000 and a longest wait of 30, the latest start is 1030, so at 1012 the
        // panel shows 18.
        latestStart = CommonConfigs.GetInt("pvp_fight_wait_max_time") + ScenesManager.startSwapSceneTime;
        OnStep();
    }

    /// <summary>Called when the server says that a player has loaded.</summary>
    public void Finish(long gid)
    {
        foreach (var player in players) player.Finish(gid);
    }

    protected override void OnCreate()
    {
        parts = Get<ElementList>()!;
        m_timeTxt = ObjectOf(Part.Time).Get<UiText>()!;
    }

    protected override void OnStep()
    {
        var seconds = Math.Max(latestStart - Global.Instance.ServerNowTime, 0);
        if (seconds != shownSeconds)
            m_timeTxt.Text = string.Create(CultureInfo.InvariantCulture, $"预计：{shownSeconds = seconds}秒");
        foreach (var player in players) player.Update();
    }

    private SceneObject ObjectOf(Part part) => UtilsForUI.GetElementSceneObject(parts, (int)part)!;

    /// <summary>Shows one side's cards. A side without players is a monster's.</summary>
    private void ShowSide(IEnumerable<p_player> fighters, ILookup<long, p_player> pets, ConfigSerDataFightType? type,
        Part side, Part item, Part monsterPlace, string monsterBack)
    {
        foreach (var fighter in fighters)
        {
            var card = UtilsForUI.AddChild(ObjectOf(side), ObjectOf(item).Copy())!;
            // The card comes from a template that StartLoad has hidden, so it is switched on here.
            card.Active = true;
            players.Add(new PVPLoadingPlayer(card.Get<ElementList>()!, fighter, [.. pets[fighter.role_id]]));
        }
        ObjectOf(side).Active = fighters.Any();
        // Both sides share one picture object, which is moved to the place of the side that lacks
        // players.
        if (fighters.Any() || type is not { MonsterPic.Length: > 0 }) return;
        var picture = ObjectOf(Part.MonsterPicture);
        picture.LocalPosition = ObjectOf(monsterPlace).LocalPosition;
        picture.Active = true;
        SpriteManager.Instance.SetImage(ObjectOf(Part.MonsterBack).Get<UiImage>(), monsterBack, true);
        SpriteManager.Instance.SetImage(ObjectOf(Part.MonsterName).Get<UiImage>(), type.MonsterNamePic, true);
        TextureManager.Instance.SetTexture(picture.Get<UiRawImage>(), PictureFolder + type.MonsterPic);
    }
}
