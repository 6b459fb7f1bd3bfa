/*
 * Prepares a fight on flat ground and gives derived tests helpers to add fighters and let time
 * pass. The constructor sets the own role id, enters the login scene and then the fight, and lays
 * a collider as ground. AddRole, AddPlayer and AddMonster build the data, hand it to the scene and
 * step frames until the entity is born, so a returned fighter can be used at once.
 */
namespace Game.Tests.Entities;

/// <summary>
/// A flat field in a fight that this client runs, with fighters from the sample game's rows. They have no models, and no AI
/// unless a test gives them one.
/// </summary>
public abstract class FieldTest : Scenes.SceneTest
{
    protected const int Sprout = 1001, OldSprout = 1002, Lion = 1003;
    protected const float Frame = 1 / 60f;
    private const long HeroId = 1;
    private const int HeroType = 10001;

    protected FieldTest()
    {
        // AddRole casts to EntityRole, which works because its player carries this same id.
        Global.Instance.roleId = HeroId;
        // Fights light up the edges of the screen by a shader.
        Package.AddShaders();
        EnterLogin();
        FightManager.EndInitialize();
        Enter(QuietFight, [0, Array.Empty<p_player>(), Array.Empty<p_kvi>(), (int)FightType.SINGLE_NORMAL, false, null]);
        // The box is 1 high and centered at -0.5, so its top lies at Y = 0. It reaches 100 units
        // to each side.
        var ground = new SceneObject("Ground") { Position = new Vector3(0, -0.5f, 0) }.Add<BoxCollider>();
        ground.Size = new Vector3(200, 1, 200);
        GameLayer.SetLayer(ground.Object, GameLayer.Ground);
    }

    protected static SceneFight Field => (SceneFight)Scenes.currentScene!;

    /// <summary>The player's own hero.</summary>
    protected static EntityRole AddRole(Vector3 position = default) => (EntityRole)Add(PlayerOf(HeroId, 0), position);

    /// <summary>The hero of another player.</summary>
    protected static EntityBase AddPlayer(long id, bool isEnemy, Vector3 position = default) =>
        Add(PlayerOf(id, isEnemy ? 1 : 0), position);

    /// <summary>One of the monsters above.</summary>
    protected static EntityBase AddMonster(int copyId, Vector3 position = default, int camp = EntityCampMask.Enemy)
    {
        // The row supplies the attributes, while place, camp and row id are set here. An aiId of 0
        // keeps the monster still, and no bornParam means that it appears without a special
        // arrival.
        var data = ScenesManager.GetSceneEntityConfig(copyId)!;
        (data.configId, data.camp, data.bornPos, data.aiId, data.bornParam, data.treasureId) =
            (copyId, camp, position, 0, null, 0);
        return WaitForBirth(Field.AddEntity(data)!);
    }

    /// <summary>
    /// Rounds up to whole frames, so a time shorter than one frame, such as 0.01 seconds, still
    /// steps one.
    /// </summary>
    protected static void StepSeconds(float seconds) => StepFrames((int)MathF.Ceiling(seconds / Frame), Frame);

    private static EntityBase Add(p_player player, Vector3 position)
    {
        var data = Field.WrapEntityData(player);
        (data.bornPos, data.aiId) = (position, 0);
        return WaitForBirth(Field.AddEntity(data)!);
    }

    private static EntityBase WaitForBirth(EntityBase entity)
    {
        // Birth takes a varying number of frames, so this gives up after 600, about 10 seconds of
        // game time, and fails in the assertion.
        for (var i = 0; i < 600 && !entity.isBorn; i++) StepFrames(1, Frame);
        Assert.True(entity.isBorn);
        return entity;
    }

    /// <summary>
    /// The tests rely on these numbers: health of 5000, skills 1001 and 1002, and a speed of 500
    /// that equals 5 units a second.
    /// </summary>
    private static p_player PlayerOf(long id, int camp) => new()
    {
        role_id = id,
        role_name = $"hero {id}",
        hero_type = HeroType,
        level = 20,
        camp = camp,
        skills = [new p_skill { id = 1001, level = 1 }, new p_skill { id = 1002, level = 1 }],
        skill_in_use = [1002, 0, 0, 0, 1001, 0],
        props_1 =
        [
            Prop(FightAttrId.HP, 5000), Prop(FightAttrId.Magic, 1000), Prop(FightAttrId.Unhit, 500),
            Prop(FightAttrId.PhyAtk, 500), Prop(FightAttrId.MagAtk, 300), Prop(FightAttrId.PhyDef, 100),
            Prop(FightAttrId.MagDef, 100), Prop(FightAttrId.Hit, 200),
            Prop(FightAttrId.MovingSpeedFight, 500), Prop(FightAttrId.MovingSpeedSafe, 500),
        ],
    };

    private static p_prop_item_1 Prop(FightAttrId id, int value) => new() { type = (int)id, value = value };
}
