/// <summary>A fighter's head on the panel: face, name, level and bars, with buffs and pets next to it.</summary>
public sealed class AvatarHead
{
    /// <summary>Indices of the pieces in the template's element list.</summary>
    private const int BuffStrip = 0, Hp = 1, Face = 5, Mp = 7, PetStrip = 8, Level = 9, Name = 10;

    private readonly ElementList _elementListCom;

    public AvatarHead(SceneObject role)
    {
        this.role = role;
        _elementListCom = role.Get<ElementList>()!;
        (roleIco, roleName, roleLevel) = (PieceAt<UiImage>(Face), PieceAt<UiText>(Name), PieceAt<UiText>(Level));
        (roleHp, roleMp) = (PieceAt<UiSlider>(Hp), PieceAt<UiSlider>(Mp));
        Buffs = new BuffIconList(GetSceneObjectInElementList(BuffStrip)!);
        Pets = new PetIconList(GetSceneObjectInElementList(PetStrip)!);
    }

    public SceneObject role { get; }

    public UiImage roleIco { get; }

    public UiText roleName { get; }

    public UiText roleLevel { get; }

    public UiSlider roleHp { get; }

    public UiSlider roleMp { get; }

    public BuffIconList Buffs { get; }

    public PetIconList Pets { get; }

    /// <summary>The fighter that the head shows; null if it shows none.</summary>
    public long? Gid
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Pets.ForgetFighter();
        }
    }

    public SceneObject? GetSceneObjectInElementList(int index) => UtilsForUI.GetElementSceneObject(_elementListCom, index);

    public void SetImage(string? name) => SpriteManager.Instance.SetImage1(roleIco, name);

    public void SetDead(bool value) => SpriteManager.Instance.SetImageGray(roleIco, value);

    public void SetOffline(bool value) => SetDead(value);

    public void SetActive(bool value) => role.Active = value;

    /// <summary>Null, a fighter still to come, shows full bars.</summary>
    public void SetBars(EntityBase? entity)
    {
        roleHp.Value = entity is null ? 1 : entity.IsDead ? 0 : entity.GetHpRate();
        roleMp.Value = entity is null ? 1 : entity.IsDead ? 0 : entity.GetMpRate();
        SetDead(entity is not null && (entity.IsDead || entity.GetHpRate() <= 0));
    }

    private T PieceAt<T>(int index) where T : Component => UtilsForUI.GetElementComponent<T>(_elementListCom, index)!;
}
