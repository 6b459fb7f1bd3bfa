/*
 * Tests how entities get models, clothes, materials and effects, and what a cached model keeps of
 * its last user. The constructor packs models 1 and 2, three skins, a material and an effect.
 * SetLook asks for a combination, which may arrive some frames later, so tests wait with StepUntil
 * until Shown gives the renderer. A replaced or removed model goes back to a cache and can come
 * out for another entity, which is why several tests look at the old renderer or add a second
 * monster. Removed entities are reused in the same way.
 */
using Game.Tests.Entities;
using MORV.AvatarExt;
using MORV.EffectExt;

namespace Game.Tests.Visual;

/// <summary>Two models with the bones "hip" and "hand", and a body and two weapons to put on them.</summary>
public sealed class AvatarTests : FieldTest
{
    private const int Body = 11, Sword = 12, Axe = 13, Mat = 21, Fx = 31, Sparks = 32;

    private readonly EntityBase monster;

    public AvatarTests()
    {
        Package.AddShaders();
        foreach (var model in (int[])[1, 2]) Package.Add($"prefab/model/{model}.bdlpack", [.. MakeModel(model)]);
        foreach (var skin in (int[])[Body, Sword, Axe]) Package.Add($"prefab/model/skin/s_{skin}.bdlpack", MakeMesh("part"));
        Package.Add($"prefab/model/material/m_{Mat}.bdlpack", new Material { Name = "m" });
        AddEffect(Fx);
        // The ids must match the constants above. The axe names a bone that the models do not
        // have, which must not stop it from being put on.
        ConfigManager.Instance.AddConfigText("Avatar", """
            {"ListSkin":[{"SkinId":11,"ListBone":["hip"]},{"SkinId":12,"ListBone":["hand"]},{"SkinId":13,"ListBone":["hand","no such bone"]}]}
            """);
        monster = AddMonster(Sprout);
    }

    /// <summary>
    /// Null both before a model has arrived and while its renderer is off, so a wait for it covers
    /// both.
    /// </summary>
    private static SkinnedRenderer? Shown(EntityBase entity) =>
        entity.transform!.GetBelow<SkinnedRenderer>() is { Enabled: true } renderer ? renderer : null;

    [Fact]
    public void Entities_with_equal_parts_share_a_mesh_and_without_parts_the_model_has_its_own()
    {
        var other = AddMonster(Sprout, Vector3.UnitX);
        SetLook(monster, 1, Body, Mat, Sword, 0);
        SetLook(other, 1, Body, Mat, Sword, 0);
        StepUntil(() => Shown(monster) is not null && Shown(other) is not null);
        var renderer = Shown(monster)!;
        Assert.Same(renderer.Mesh, Shown(other)!.Mesh);
        // The bones come in the order of the parts: the hip of the body, then the hand of the
        // sword.
        Assert.Equal(["hip", "hand"], renderer.Bones.Select(static bone => bone!.Name));
        // The sword has no material of its own, so it takes the model's.
        Assert.Equal(["m", "own"], renderer.SharedMaterials.Select(static mat => mat!.Name));

        other.SetWeapon(Axe, 0);
        StepUntil(() => Shown(other)!.Mesh != renderer.Mesh);
        // Without the weapon the model's own mesh with its one bone is back in the same call, with
        // no frame to wait for, though the body is still set.
        other.SetWeapon(0, -1);
        Assert.Equal(("own mesh", 1), (Shown(other)!.Mesh!.Name, Shown(other)!.Bones.Count));
        other.SetBody(0, 0);
        Assert.Equal("own", Shown(other)!.SharedMaterials.Single()!.Name);
        // The replaced model returns to the cache with its own mesh and material.
        SetLook(monster, 2, 0, 0, 0, 0);
        StepUntil(() => Shown(monster) is { } now && now != renderer);
        Assert.Equal(("own mesh", "own"), (renderer.Mesh!.Name, renderer.SharedMaterials.Single()!.Name));
    }

    [Fact]
    public void An_entity_that_is_hidden_while_it_loads_stays_hidden()
    {
        monster.SetVisible(false);
        SetLook(monster, 1, Body, Mat, Sword, Mat);
        // Shown gives null for a hidden renderer, so this looks at it directly. Two submeshes mean
        // that both the body and the weapon have arrived.
        StepUntil(() => monster.transform!.GetBelow<SkinnedRenderer>()?.Mesh?.SubMeshes.Length == 2);
        Assert.Null(Shown(monster));
        monster.SetVisible(true);
        Assert.NotNull(Shown(monster));
    }

    /// <summary>The shadow camera and showcases know players by the layer of their type.</summary>
    [Fact]
    public void A_model_and_a_shadow_that_load_while_their_player_is_dead_are_on_the_layer_of_players()
    {
        var player = AddPlayer(5, isEnemy: false);
        // The shadow is dropped here and asked for again after the death, so that it loads, like
        // the model, while the player is dead.
        player.ShadowCtrl!.OnDispose();
        player.Kill();
        player.ShadowCtrl.OnReset();
        player.ShadowCtrl.InitShadow();
        SetLook(player, 1, 0, 0, 0, 0);
        // The model is number 1, so the object named 2 is the shadow.
        StepUntil(() => Shown(player) is not null && player.transform!.Find("2") is not null);
        Assert.Equal(GameLayer.Player, GameLayer.GetLayerName(Shown(player)!.Object.Layer));
        Assert.Equal(GameLayer.Player, GameLayer.GetLayerName(player.transform!.Find("2")!.Layer));
    }

    /// <summary>The shadow camera does not see the default layer.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void The_fifth_display_value_says_whether_a_monster_has_a_shadow(int shadow)
    {
        monster.entityData.display = [1, 1, 1, 1, shadow];
        SetLook(monster, 1, 0, 0, 0, 0);
        StepUntil(() => Shown(monster) is not null);
        Assert.Equal(shadow == 0, GameLayer.GetLayerName(Shown(monster)!.Object.Layer) == GameLayer.Default);
    }

    [Fact]
    public void A_new_model_takes_over_the_flash_and_the_effects_of_the_replaced_one()
    {
        SetLook(monster, 1, 0, 0, 0, 0);
        StepUntil(() => Shown(monster) is not null);
        monster.SetModeEffect(1, Fx, false);
        StepUntil(() => monster.GetEffectPoint(1)!.ChildCount == 1);
        // This effect is no child of the hand, as the count there stays 1. It has to find the hand
        // of the new model by itself, which is why a frame passes before its position is compared.
        var follower = EffectManager.Instance.CreateEffect();
        follower.OnStart(new EffectStartData
        {
            effectId = Fx,
            casterGid = monster.gid,
            effectPoint = 1,
            playTime = 99,
            isFollowEffectPoint = true,
        });
        monster.SetMatFlash(AvatarFlashMainType.Buff, AvatarFlashType.Petrify, float.MaxValue, false);
        // A hit that comes after the buff must not replace the stone, which also has to go over to
        // the next model.
        monster.SetMatFlash(AvatarFlashMainType.Hit, AvatarFlashType.Fire, 1, true);
        var first = Shown(monster)!;
        Assert.True(IsStone(first));

        SetLook(monster, 2, 0, 0, 0, 0);
        StepUntil(() => Shown(monster) is { } now && now != first);
        // The replaced model has lost the stone, or its next user would get it from the cache.
        Assert.Equal((false, true), (IsStone(first), IsStone(Shown(monster)!)));
        Assert.Equal(1, monster.GetEffectPoint(1)!.ChildCount);
        Assert.Equal((0, false), (first.Object.Parent!.Find("hand")!.ChildCount, first.Enabled));
        StepFrames(1);
        Assert.Equal(monster.GetEffectPoint(1)!.Position, follower.Go!.Position);

        static bool IsStone(SkinnedRenderer renderer) =>
            renderer.SharedMaterial!.HasKeyword(ShaderManager.SHADER_KEY_CHARACTER_PETRIFY);
    }

    [Fact]
    public void A_plate_shows_the_buffs_that_came_while_the_model_was_hidden()
    {
        const int slow = 1007001;
        monster.SetModel(1, 0, 0, 0, 0, 0, 0, 0, 0, null);
        StepUntil(() => Shown(monster) is not null);
        monster.SetVisible(false);
        // The plate must pick this buff up when the monster is shown again, because nothing
        // announces it a second time.
        BufferProcesser.AddBuffer(AddRole(), null, monster, slow, 0);
        StepFrames(1);
        monster.SetVisible(true);
        StepFrames(1);
        Assert.NotNull(UIHud.Hud.Find(monster.hudPoint)!.GetHudElement(UIHud.HUD_UPDATE_ELEMENT.BUFF_ICON_LIST));
    }

    [Fact]
    public void The_first_buff_of_a_new_fighter_may_have_any_colour()
    {
        SetLook(monster, 1, 0, 0, 0, 0);
        StepUntil(() => Shown(monster) is not null);
        // Normal comes with no style before it and must still count as a change.
        monster.BuffCtrl!.AddStyle(AvatarFlashType.Normal, 0);
        Assert.True(Shown(monster)!.SharedMaterial!.HasKeyword(ShaderManager.SHADER_KEY_CHARACTER_FLASH));
    }

    [Fact]
    public void The_colour_of_a_buff_returns_after_a_birth_that_burns()
    {
        SetTable(new ConfigSerDataEntityBorn { key = "9", ID = 9, MatId = 1, MatDuration = 500 });
        BornCtrl.ParseEntityBornConfig();
        SetLook(monster, 1, 0, 0, 0, 0);
        StepUntil(() => Shown(monster) is not null);
        monster.BuffCtrl!.AddStyle(AvatarFlashType.Ice, 0);
        monster.entityData.bornConfId = 9;
        monster.Rebirth(100);
        // MatDuration is in milliseconds: after 0.3 s the burn of 500 still hides the colour of
        // the ice, and after 0.6 s it is over and the colour has to be put back.
        StepSeconds(0.3f);
        Assert.False(IsColoured());
        StepSeconds(0.3f);
        Assert.True(IsColoured());

        bool IsColoured() => Shown(monster)!.SharedMaterial!.HasKeyword(ShaderManager.SHADER_KEY_CHARACTER_FLASH);
    }

    [Fact]
    public void A_corpse_stays_burnt_also_if_a_birth_that_burns_or_a_buff_ends_later()
    {
        SetTable(new ConfigSerDataEntityBorn { key = "9", ID = 9, MatId = 1, MatDuration = 500 });
        BornCtrl.ParseEntityBornConfig();
        SetLook(monster, 1, 0, 0, 0, 0);
        StepUntil(() => Shown(monster) is not null);
        monster.entityData.bornConfId = 9;
        monster.Rebirth(100);
        monster.Kill();
        // This burn takes 0.2 s, that of the birth 0.5 s and the wait below 0.6 s, so both have
        // ended when the buff is taken off too. None of these three endings may reset the burnt
        // material.
        monster.SetMatFlash(AvatarFlashMainType.Burn, AvatarFlashType.Burn, 0.2f, autoRecover: false);
        var buff = monster.BuffCtrl!.AddStyle(AvatarFlashType.Ice, 0);
        StepSeconds(0.6f);
        monster.BuffCtrl.RemoveStyle(buff);
        Assert.True(Shown(monster)!.SharedMaterial!.HasKeyword(ShaderManager.SHADER_KEY_CHARACTER_BURN));
    }

    /// <summary>A dissolved corpse stays invisible until it is removed.</summary>
    [Theory]
    [InlineData(true, 1, 0.5f, false)]
    [InlineData(false, 0, 0.5f, true)]
    public void Burning_makes_a_newborn_entity_appear_and_a_corpse_disappear(
        bool isBirth, float start, float middle, bool staysBurnt)
    {
        SetLook(monster, 1, 0, 0, 0, 0);
        StepUntil(() => Shown(monster) is not null);
        // The last argument is autoRecover. A birth starts at cutout 1, goes down and drops the
        // keyword at the end; a corpse goes from 0 up to 1 and keeps it.
        monster.SetMatFlash(AvatarFlashMainType.Burn, AvatarFlashType.Burn, 1, isBirth);
        var surface = Shown(monster)!.SharedMaterial!;

        Assert.Equal(start, Cutout(), 0.01f);
        StepSeconds(0.5f);
        Assert.Equal(middle, Cutout(), 0.05f);
        StepSeconds(0.6f);
        Assert.Equal(staysBurnt, surface.HasKeyword(ShaderManager.SHADER_KEY_CHARACTER_BURN));
        if (staysBurnt) Assert.Equal(1, Cutout());

        float Cutout() => surface.GetFloat(ShaderManager.Instance.SHADER_ID_BURN_CUTOUT);
    }

    [Fact]
    public void Only_the_model_set_last_is_shown_and_models_that_load_too_late_return_to_the_cache()
    {
        SetLook(monster, 1, Body, Mat, Sword, Mat);
        // Model 2 is asked for before model 1 has arrived. The 60 frames below give model 1 time
        // to come too late, and it must not end up below the monster.
        SetLook(monster, 2, 0, 0, 0, 0);
        StepUntil(() => Shown(monster) is not null);
        StepFrames(60);
        Assert.Equal("2", Shown(monster)!.Object.Parent!.Name);
        Assert.Single(monster.transform!.GetAllBelow<ModelPropsProxy>(hiddenToo: true));

        SetLook(monster, 1, Body, Mat, Sword, Mat);
        // Here the entity goes right after asking, so 60 frames later its transform must hold no
        // model.
        Field.RemoveEntity(monster);
        StepFrames(60);
        Assert.Empty(monster.transform!.GetAllBelow<ModelPropsProxy>(hiddenToo: true));
        // A preload of null keeps no model, so the cache is empty after a frame in which objects
        // can be destroyed.
        AvatarAssetsManager.Instance.PreloadModel(null);
        StepFrames(1);
        Assert.Equal(0, AvatarAssetsManager.Instance.AssetRoot.ChildCount);
    }

    /// <summary>A figure goes a moment after its panel, which has destroyed the figure's object.</summary>
    [Fact]
    public void A_model_that_arrives_after_its_place_was_destroyed_returns_to_the_cache_as_it_was()
    {
        // With the model in the cache beforehand, no frame has to pass between the destruction,
        // the request and OnDispose.
        AvatarAssetsManager.Instance.PreloadModel([1]);
        StepUntil(static () => AvatarAssetsManager.Instance.AssetRoot.ChildCount == 1);
        monster.transform!.Destroy();
        SetLook(monster, 1, 0, 0, 0, 0);
        monster.OnDispose();
        var renderer = AvatarAssetsManager.Instance.AssetRoot.GetBelow<SkinnedRenderer>(hiddenToo: true)!;
        Assert.Equal(("own mesh", "own"), (renderer.Mesh?.Name, renderer.SharedMaterials.SingleOrDefault()?.Name));
    }

    [Fact]
    public void An_entity_with_the_object_of_one_that_was_removed_as_its_model_came_wears_no_clothes_of_that_one()
    {
        // The first round loads the model and its parts, so that later requests can be met from
        // the cache without waiting.
        SetLook(monster, 1, Body, 0, Sword, 0);
        StepUntil(() => Shown(monster) is not null);
        Field.RemoveEntity(monster);
        StepFrames(1);
        var first = AddMonster(Sprout);
        // The listener removes the entity while its model is just being set up. What is left of
        // that work must not put clothes on the entity, which AddMonster hands out again below.
        first.AvatarCtrl!.InitModelCtrl(_ => Field.RemoveEntity(first), 1, Body, 0, Sword, 0, 0, 0, 0, 0, null);
        StepFrames(1);
        var next = AddMonster(Sprout);
        SetLook(next, 1, 0, 0, 0, 0);
        // The test depends on this: next has to be the reused entity, or it could not have
        // inherited clothes.
        Assert.Same(first, next);
        Assert.Equal("own mesh", Shown(next)?.Mesh?.Name);
    }

    [Theory]
    [InlineData(Axe)]
    [InlineData(Sword)]
    public void An_entity_wears_what_a_listener_to_the_model_puts_on_even_if_it_is_the_same_again(int weapon)
    {
        SetLook(monster, 1, Body, 0, Sword, 0);
        StepUntil(() => Shown(monster) is not null);
        Field.RemoveEntity(monster);
        var next = AddMonster(Sprout);
        // The listener sets the weapon while the model is being set up. Even the sword, which was
        // asked for anyway, must not be mistaken for one already worn.
        next.AvatarCtrl!.InitModelCtrl(_ => next.SetWeapon(weapon, 0), 1, Body, 0, Sword, 0, 0, 0, 0, 0, null);
        // A combined mesh is named after its parts, such as "11,13," for the body and the axe, so
        // waiting for the name is the check itself.
        StepUntil(() => Shown(next)?.Mesh?.Name == $"{Body},{weapon},");
    }

    [Fact]
    public void New_clothes_end_an_effect_of_the_old_ones_even_if_their_own_does_not_exist()
    {
        const int hand = 1, unknown = 99;
        SetLook(monster, 1, 0, 0, 0, 0);
        // The place in the list is the effect point: nothing at 0, and the effect at 1, which is
        // the hand.
        monster.SetFashionEffect([0, Fx]);
        StepUntil(() => Shown(monster) is not null && monster.GetEffectPoint(hand)!.ChildCount == 1);
        monster.SetFashionEffect([0, unknown]);
        Assert.Equal(0, monster.GetEffectPoint(hand)!.ChildCount);
    }

    /// <summary>Particles start by themselves when an object above them is activated.</summary>
    [Fact]
    public void Effects_play_neither_on_a_hidden_entity_nor_in_the_cache()
    {
        AddSparks();
        SetLook(monster, 1, 0, 0, 0, 0);
        monster.SetModeEffect(1, Sparks, false);
        StepUntil(() => monster.transform!.GetBelow<ParticleEmitter>() is { ParticleCount: > 0 });
        var emitter = monster.transform!.GetBelow<ParticleEmitter>()!;

        monster.SetVisible(false);
        monster.sceneObject.Active = false;
        monster.sceneObject.Active = true;
        Assert.False(emitter.IsAlive);
        monster.SetVisible(true);
        Assert.True(emitter.IsAlive);
        monster.sceneObject.Active = false;
        Field.RemoveEntity(monster);
        Assert.False(emitter.IsAlive);
    }

    [Fact]
    public void A_model_forgets_how_its_last_user_animated_it()
    {
        SetLook(monster, 1, 0, 0, 0, 0);
        StepUntil(() => Shown(monster) is not null);
        monster.AnimatorCtrl!.InitAnimator(monster.transform!.GetBelow<Animator>());
        // The user leaves three traces: the weight of a layer, another graph and a stopped
        // animator. Model 0 then sends the model to the cache, and the next monster must get it
        // with its packed graph, weight 1 and speed 1.
        monster.SetAnimatorLayerWeight(1, 0.5f);
        monster.SetAnimatorController(new AnimationGraph());
        monster.SetAnimatorSpeed(0);
        SetLook(monster, 0, 0, 0, 0, 0);
        var next = AddMonster(Sprout);
        SetLook(next, 1, 0, 0, 0, 0);
        var animator = next.transform!.GetBelow<Animator>()!;
        Assert.Equal(("graph", 1, 1), (animator.Graph?.Name, animator.GetLayerWeight(1), animator.Speed));
    }

    /// <summary>In the world, a model with the order of a panel would cover all effects in front of it.</summary>
    [Fact]
    public void A_model_and_an_effect_that_a_panel_has_sorted_are_sorted_like_others_afterwards()
    {
        AddSparks();
        SetLook(monster, 1, 0, 0, 0, 0);
        monster.SetModeEffect(1, Sparks, false);
        StepUntil(() => Shown(monster) is not null && monster.transform!.GetBelow<ParticleEmitter>() is not null);
        monster.sceneObject.Add<UIDepth>().order = 15;
        StepFrames(2);
        // One order is the model's and one the effect's. Both must be 0 for the next monster,
        // which has no UIDepth to set them.
        Assert.Equal([15, 15], Orders(monster));
        Field.RemoveEntity(monster);
        var next = AddMonster(Sprout);
        SetLook(next, 1, 0, 0, 0, 0);
        next.SetModeEffect(1, Sparks, false);
        Assert.Equal([0, 0], Orders(next));

        static IEnumerable<int> Orders(EntityBase entity) =>
            entity.transform!.GetAllBelow<SceneRenderer>().Select(static renderer => renderer.SortingOrder);
    }

    [Fact]
    public void Effects_on_other_players_clothes_show_only_if_the_settings_allow_them()
    {
        var other = AddPlayer(5, isEnemy: false);
        LookManager.Instance.SetEntityFashion(other, new LookData { effects = [Fx] });
        // Waiting until the effect exists somewhere in the world makes sure that the count of 0
        // below the player comes from the setting and not from loading.
        StepUntil(static () => World.Find(Fx.ToString()) is not null);
        Assert.Equal(0, Count());
        GameQualityManager.Instance.GlobalEffect = 1;
        StepUntil(() => Count() == 1);
        GameQualityManager.Instance.GlobalEffect = 0;
        Assert.Equal(0, Count());

        int Count() => other.transform!.Children.ToArray().Count(static child => child.Name == Fx.ToString());
    }

    /// <summary>Packs an effect of particles.</summary>
    private void AddSparks()
    {
        var stored = SceneObject.CreateStored("sparks");
        var level = new SceneObject("level", stored);
        level.Add<EffectLevelPropsProxy>().Components = [level.Add<ParticleEmitter>()];
        stored.Add<EffectPropsProxy>().Levels = [level];
        Package.Add($"prefab/effect/{Sparks}.bdlpack", new Template(stored) { Name = "sparks" });
    }

    /// <summary>
    /// A model of 0 takes the model off, and 0 for a body or weapon means none. A material of 0
    /// leaves that of the model in use.
    /// </summary>
    private static void SetLook(EntityBase entity, int model, int body, int bodyMat, int weapon, int weaponMat) =>
        entity.AvatarCtrl!.InitModelCtrl(static _ => { }, model, body, bodyMat, weapon, weaponMat, 0, 0, 0, 0, null);

    private static Mesh MakeMesh(string name)
    {
        // Each vertex hangs fully on bone 0 and there is one bind pose to match, so a part needs a
        // single bone.
        var mesh = new MeshBuilder().Box(Vector3.Zero, Vector3.One).Build(name);
        mesh.Weights = [.. mesh.Positions.Select(static _ => BoneWeights.Single(0))];
        mesh.BindPoses = [Matrix4x4.Identity];
        return mesh;
    }

    internal static IEnumerable<Asset> MakeModel(int id)
    {
        var root = SceneObject.CreateStored(id.ToString());
        var (hip, hand) = (new SceneObject("hip", root), new SceneObject("hand", root));
        var (mesh, surface) = (MakeMesh("own mesh"), new Material { Name = "own" });
        var skin = new SceneObject("Skin", root).Add<SkinnedRenderer>();
        (skin.Mesh, skin.SharedMaterial, skin.Bones) = (mesh, surface, [hip]);
        // Bones and BonesName run in parallel and must keep the same order. Points puts effect
        // point 0 at the root and 1 at the hand, which the tests rely on.
        var parts = root.Add<ModelPropsProxy>();
        (parts.Renderer, parts.Bones, parts.BonesName, parts.Points) = (skin, [hip, hand], ["hip", "hand"], [root, hand]);
        // There are two layers, so that a test can change the weight of layer 1.
        var graph = new AnimationGraph { Name = "graph", Layers = [new(), new()] };
        (parts.Animator = root.Add<Animator>()).Graph = graph;
        // The mesh, material and graph are packed beside the template that refers to them.
        return [new Template(root) { Name = id.ToString() }, mesh, surface, graph];
    }
}
