/*
 * Each update first brings the pet entity in line with `petData`, then, while the hero follows its
 * team, refreshes `followingEntity` on a short timer. The mount is handled by a `RidingCtrl` that
 * is made on the first permitted `EnableRiding`. The `horseID` setter and `OnModelLoaded` both go
 * through that method, so a mount set before the model exists is tried again once it has loaded.
 * The overrides for visibility, effects and transparency let the base act first and then pass the
 * change on to the mount or the pet. Disposal removes the pet from the scene.
 */
namespace MORV.EntityExt;

/// <summary>What the own hero and other players have in common: following their team, a pet and a mount.</summary>
public abstract class EntityHero : EntityBase
{
    private const float _TeamFollowGap = 0.2f;
    private const float PetScatter = 0.2f;
    /// <summary>
    /// Exclusive limit: for other players a pet of quality 3 stays hidden and one of quality 4 can
    /// be shown.
    /// </summary>
    private const int QualityOfShownPets = 3;

    private float _TeamFollowTick = _TeamFollowGap;
    /// <summary>
    /// This and the remembered name, level and master describe the pet as it was last created or
    /// renamed. `KeepPet` compares them with `petData`; -1 and null stand for no pet.
    /// </summary>
    private int _FollowingPetTypeId = -1;
    private EntityInfo? _FollowingPet;
    private string? _petName;
    private int _petLevel = -1;
    private string? _masterName;
    private RidingCtrl? _ridingCtrl;

    public EntityBase? followingPet => _FollowingPet;

    /// <summary>The mount; 0 on foot.</summary>
    public int horseID
    {
        get => entityData.horseID;
        set
        {
            // Stored first, because `CanRiding` reads it. Setting 0 makes `CanRiding` false and so
            // dismounts; setting a mount outside the city dismounts too, but keeps the id.
            entityData.horseID = value;
            EnableRiding(CanRiding());
        }
    }

    public virtual bool CanRiding() => ScenesManager.Instance.IsInCity && entityData.horseID > 0;

    /// <summary>Mounts or dismounts. A hero that sits on the ground can't ride.</summary>
    public void EnableRiding(bool enable)
    {
        // Sitting wins over the argument: an existing mount is put away even if true was passed.
        if (HasEntityState((int)EntityStateShowCtrl.EntityState.Sit))
        {
            _ridingCtrl?.EnableRiding(false);
            return;
        }
        if (enable)
        {
            // A refused request returns without dismounting; that takes a call with false. Without
            // an animator no controller is created, and `OnModelLoaded` asks again later.
            if (!CanRiding() || AnimatorCtrl?.Animator is null) return;
            if (_ridingCtrl is null)
            {
                _ridingCtrl = new RidingCtrl();
                _ridingCtrl.OnInitialize(this);
            }
        }
        _ridingCtrl?.EnableRiding(enable);
    }

    public void UpdateBodySize(Vector3 size)
    {
        // Kept in the data as well, since `EntityPlayer` initialises both controllers from there.
        entityData.bodySize = size;
        MoveCtrl?.SetSize(size);
        PathCtrl?.SetSize(size);
    }

    /// <summary>Called when the hero has mounted or dismounted, which changes the height of the name plate.</summary>
    public void OnRidingViewChange(bool riding)
    {
        HudCtrl?.UpdateHudGuaPos();
        // `SetAnimatorMoveState` would count as the start of a walk, and put the hero back on the mount.
        AnimatorCtrl?.SetMoveState(isMoving || isPathing);
    }

    public override void SetVisible(bool value)
    {
        base.SetVisible(value);
        SetFollowingPetVisible(followingPet);
        // `ShowModel` takes no value, so it follows the base call that applies the new one.
        _ridingCtrl?.ShowModel();
    }

    public override void SetModelVisible()
    {
        base.SetModelVisible();
        _ridingCtrl?.ShowModel();
    }

    public override void SetFashionEffectShow(bool isShow)
    {
        base.SetFashionEffectShow(isShow);
        _ridingCtrl?.ShowModel();
    }

    public override void EnableFashionEffect(bool value)
    {
        base.EnableFashionEffect(value);
        _ridingCtrl?.ShowModel();
    }

    public override void SetModelTransparent(bool isTransparent, float alpha)
    {
        base.SetModelTransparent(isTransparent, alpha);
        _ridingCtrl?.SetModelTransparent(isTransparent, alpha);
        followingPet?.SetModelTransparent(isTransparent, alpha);
    }

    public override void UpdateHudInfo()
    {
        if (followingPet is { } pet)
        {
            // Copied before the pet's plate is updated, or the plate would still show the old
            // side.
            ShareSide(pet.entityData);
            // The colour of its name depends on the team, too.
            pet.UpdateHudInfo();
        }
        base.UpdateHudInfo();
    }

    protected override void OnResetByType() => _ridingCtrl?.OnReset();

    protected override void InitDataByType(EntityData data) => AddModeEffect(data.charId);

    protected override void OnModelLoaded(Animator? animator) => EnableRiding(true);

    protected override void OnAnimatorMoveStateChange(bool isMove) => _ridingCtrl?.SetMovingState(isMove);

    protected override void OnBorn() => CoreDispatcher.Dispatch<EntityBase>(CoreEvent.ENTITY_BORN, this);

    protected override void OnDieByType() => CoreDispatcher.Dispatch<EntityBase>(CoreEvent.ENTITY_DIE, this);

    protected override void OnUpdateByType(float deltaTime)
    {
        KeepPet();
        if (!Following)
        {
            followingEntity = null;
            return;
        }
        // Counts only while following, and restarts at the full gap. With frames of 0.1 s it goes
        // from 0.2 to 0.1 to 0, so the second frame does the lookup.
        _TeamFollowTick -= deltaTime;
        if (_TeamFollowTick > 0) return;
        _TeamFollowTick = _TeamFollowGap;
        // Null if the id belongs to no entity or to one that isn't a hero.
        followingEntity = EntityManager.Instance.GetUpdateEntity(CityModel.Instance.GetFollowingGid(gid)) as EntityHero;
    }

    protected override void OnDisposeByType()
    {
        // Cleared first, so that a later `KeepPet` has nothing to create a pet from.
        petData = null;
        RemovePet();
        _ridingCtrl?.OnDispose();
    }

    /// <summary>Creates, renames or removes the pet, as `petData` says.</summary>
    private void KeepPet()
    {
        // A change of type, say from 3 to 5, removes the old pet here, and the same call can
        // create the new one below. Without `petData` the comparison is -1 with null, so
        // `RemovePet` runs but finds no pet to remove.
        if (_FollowingPetTypeId != petData?.type_id) RemovePet();
        if (petData is not { } wanted) return;
        var row = ScenesManager.Instance.GetConfigPet(wanted.type_id);
        // Without `petData` the missing row isn't looked up and reported again.
        if (row is null) petData = null;
        if (row is null || !ShowsPet(row))
        {
            RemovePet();
            return;
        }
        if (string.IsNullOrEmpty(wanted.name)) wanted.name = row.Name;
        // If the scene returned no entity, `followingPet` is still null and creation is tried
        // again on the next update. The hero's own name is compared too, because it is part of the
        // pet's name.
        if (followingPet is not { } pet) CreatePet(wanted, row);
        else if (_petName != wanted.name || _petLevel != wanted.level || _masterName != name) RenamePet(pet, wanted);
    }

    /// <summary>Only the own hero's pet is shown whatever its quality.</summary>
    private bool ShowsPet(ConfigSerDataPet row) => entityType == EntityType.Role
        || (row.InitQuality > QualityOfShownPets && AvatarCtrl is { IsModelShow: true });

    private void CreatePet(p_map_pet wanted, ConfigSerDataPet row)
    {
        if (ScenesManager.Instance.currentScene is not { } scene) return;
        if (ScenesManager.WrapCharToEntityData(row.CharID) is not { } record) return;
        // One draw serves both axes, so the pet appears on a diagonal through the hero: 0.1 places
        // it at (0.1, 0, 0.1), about 0.14 away.
        var aside = RandomSource.Range(-PetScatter, PetScatter);
        record.name = $"{wanted.name}({name})";
        record.display = [1, 0, 0, 0, 0];
        (record.charId, record.level, record.attrId, record.ai_type) = (row.CharID, wanted.level, row.AttrID, wanted.type_id);
        record.bornPos = position + new Vector3(aside, 0, aside);
        // Must be set before `AddEntity`, since `EntityPetFollow` looks up its owner by this id
        // while it initialises. It also relies on `ai_type` holding the pet's type.
        record.targetGId = gid;
        ShareSide(record);
        _FollowingPetTypeId = wanted.type_id;
        var pet = scene.AddEntity(record);
        _FollowingPet = pet is null ? null : new EntityInfo(pet);
        Remember(wanted);
        SetFollowingPetVisible(pet);
    }

    private void RenamePet(EntityBase pet, p_map_pet wanted)
    {
        pet.entityData.targetGId = gid;
        ShareSide(pet.entityData);
        pet.name = $"{wanted.name}({name})";
        pet.level = wanted.level;
        Remember(wanted);
        SetFollowingPetVisible(pet);
    }

    /// <summary>
    /// Without this, `KeepPet` would see a difference and rename the pet on each update.
    /// </summary>
    private void Remember(p_map_pet wanted) => (_petName, _petLevel, _masterName) = (wanted.name, wanted.level, name);

    private void RemovePet()
    {
        // Read before the fields are cleared. While the scene removes the entity, `followingPet`
        // is already null.
        var pet = followingPet;
        (_FollowingPet, _FollowingPetTypeId, _petName, _petLevel, _masterName) = (null, -1, null, -1, null);
        if (pet is not null) ScenesManager.Instance.RemoveEntity(pet.gid);
    }

    private void ShareSide(EntityData pet) => (pet.camp, pet.team_id, pet.gangId) = (camp, team_id, gangId);
}
