/// <summary>A player's card in a team. Small cards have no name, level or armor.</summary>
internal sealed class PlayerInfo
{
    private readonly Bar hp;
    private readonly Bar extraHp;
    private readonly Bar armor;

    /// <param name="seconds">Seconds in which a bar moves to a new value.</param>
    public PlayerInfo(SceneObject go, p_player player, float seconds = 0)
    {
        hp = new Bar(go.FindAnywhere("item_Health_1") ?? go.FindAnywhere("HP"), seconds);
        extraHp = new Bar(go.FindAnywhere("item_ExtraHealth") ?? go.FindAnywhere("ExtraHP"), seconds);
        armor = new Bar(go.FindAnywhere("item_Energy"), seconds);
        extraHp.SetActive(false);
        SpriteManager.Instance.SetImage1(
            go.FindAnywhere("imgHead")!.Get<UiImage>(), ConfigHelper<ConfigSerDataHero>.Default[player.hero_type]?.HeadIcon);
        go.FindAnywhere("txtLevel")?.Get<UiText>()?.Text = player.level.ToString();
        go.FindAnywhere("txtName")?.Get<UiText>()?.Text = PlainName.Of(player.role_name);
        go.FindAnywhere("Leader")?.Active = player.camp_job == 1;
        go.Active = true;
        // This client may join a running fight, in which the player is hurt already.
        if (EntityManager.Instance.GetUpdateEntity(player.role_id) is { } fighter) ShowFighter(fighter);
    }

    public void ShowFighter(EntityBase fighter)
    {
        SetHpAndArmor(fighter.IsDead ? 0 : fighter.GetHpRate(), fighter.GetArmorRate());
        SetExtraHp(fighter.GetTempHpRate());
    }

    public void SetHpAndArmor(float hpRate, float armorRate)
    {
        hp.MoveTo(hpRate);
        armor.MoveTo(armorRate);
    }

    public void SetExtraHp(float rate)
    {
        extraHp.SetActive(rate > 0);
        extraHp.MoveTo(rate);
    }

    /// <summary>A slider that is full at first and ignores touches. On cards without it, it does nothing.</summary>
    private sealed class Bar
    {
        private readonly UiSlider? slider;
        private readonly float seconds;
        private Tween? way;

        public Bar(SceneObject? go, float seconds)
        {
            (slider, this.seconds) = (go?.Get<UiSlider>(), seconds);
            if (slider is not null) (slider.Value, slider.IsInteractive) = (1, false);
        }

        public void SetActive(bool isActive) => slider?.Object.Active = isActive;

        public void MoveTo(float rate)
        {
            way?.Stop();
            if (seconds <= 0) slider?.Value = rate;
            else way = slider?.TweenValue(slider.Value, rate, seconds, value => slider.Value = value);
        }
    }
}
