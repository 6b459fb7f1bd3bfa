/*
 * Hands server messages to the network layer as if they had just arrived and checks what becomes
 * of the entities, the events and the fight's clock. The constructor builds a socket object with
 * NetAppLayer and FightModel, then adds the player's hero and an enemy that the server controls.
 * Tests send with Receive, step frames only where movement or a change of scene needs time, and
 * look entities up with Find. Outside a fight messages are dropped, and between the start of a
 * fight and the entry into its scene they are held back.
 */
namespace Game.Tests.FightFlow;

/// <summary>The effects of the server's fight messages on the entities.</summary>
public sealed class FightMessageTests : Entities.FieldTest
{
    /// <summary>
    /// These ids also serve as names of the figures: a check below looks for "21" and "22", so
    /// changing the numbers means changing it too.
    /// </summary>
    private const long Rival = 20, Newcomer = 21, Companion = 22;

    private readonly EntityBase hero, rival;

    public FightMessageTests()
    {
        var socket = new SceneObject("ClientSocket") { SurvivesSceneChange = true };
        socket.Add<NetAppLayer>();
        socket.Add<FightModel>();
        StepFrames(1);
        (hero, rival) = (AddRole(), AddPlayer(Rival, isEnemy: true, new Vector3(0, 0, 4)));
        // Without this flag the rival would not count as one of the entities that the server
        // moves.
        rival.entityData.isServerCtrl = true;
    }

    [Fact]
    public void The_server_moves_the_entities_that_it_controls()
    {
        // Face 90 sends the rival from x = 0 along the x axis, so x must have grown after half a
        // second.
        Receive(new m_fight_move_toc { gid = Rival, x = 0, z = 4, face = 90 });
        StepSeconds(0.5f);
        Assert.True(rival.position.X > 0.5f);
        // With face 1000 the rival comes to rest: after two seconds its place no longer changes.
        Receive(new m_fight_move_toc { gid = Rival, x = 5, z = 5, face = 1000 });
        StepSeconds(2);
        var place = rival.position;
        StepSeconds(0.5f);
        Assert.Equal(place, rival.position);
        // Move messages for the player's own hero are ignored.
        Receive(new m_fight_move_toc { gid = hero.gid, x = 5, z = 5, face = 90 });
        StepSeconds(0.5f);
        Assert.Equal((0, 0), (hero.position.X, hero.position.Z));
    }

    [Fact]
    public void An_entity_that_the_server_puts_elsewhere_drops_its_path()
    {
        // A path needs walkable ground, so the scene gets a mesh and an area first.
        new SceneObject("Ways").Add<NavGround>().Mesh = new NavMesh([new NavField(-30, -30, 30, 30, 0, 0, 0, 0)], [[]]);
        Field.aPathing!.posList.Add(new AreaCubeData { size = new Vector3(90, 90, 0.01f), rotation = new Vector3(-90, 0, 0) });
        rival.SyncPathTo(rival.position, new Vector3(20, 0, 4));
        StepSeconds(0.5f);
        // Makes sure that there is a path to drop. The target is 20 units away, so the rival is
        // still on its way after half a second.
        Assert.True(rival.isPathing);

        // The hero is listed although nothing about it changes, because this message kills
        // entities that it does not name.
        Receive(new m_fight_attr_change_toc
        {
            fight_infos =
            [
                new p_fight_init { gid = hero.gid },
                new p_fight_init { gid = Rival, pos = new p_tile { tx = 2, tz = 9 } },
            ],
        });
        // A path that was still alive would carry the rival away from (2, 9) during this second.
        StepSeconds(1);

        Assert.Equal((2, 9), (rival.position.X, rival.position.Z));
    }

    [Fact]
    public void Entities_take_the_values_that_the_server_sends()
    {
        // The hit takes 700, and attr_mins already holds the value after it: 5000 - 700 = 4300.
        // The rival must end with 4300, so the damage must not be subtracted again.
        Receive(new m_fight_hit_toc
        {
            hits = [new p_damage { atk_gid = hero.gid, gid = Rival, type = [], buff_base_id = -1001, hp = -700 }],
            attr_mins = [new p_fight_attr { gid = Rival, hp = 4300, max_hp = 5000, armor = 0 }],
        });
        Assert.Equal((4300, 0), (rival.Hp, rival.Armor));
        Receive(new m_fight_notify_attr_change_toc
        {
            gid = Rival,
            props_1 = [new p_prop_item_1 { type = (int)FightAttrId.PhyAtk, value = 77 }],
        });
        Assert.Equal(77, rival.Charactor.mData!.Attr.GetSimple(FightAttrId.PhyAtk));
        // Entries with too few parameters or an unknown type are ignored; the others take effect.
        Receive(new m_fight_rare_notify_toc
        {
            notifys =
            [
                new p_rare_notify { gid = Rival, type = 1, pars = [5] }, new p_rare_notify { gid = Rival, type = 99 },
                new p_rare_notify { gid = Rival, type = 1, pars = [300, 400] },
                new p_rare_notify { gid = Rival, type = 2, pars = [30, 900] },
            ],
        });
        // Type 1 sets the current and the greatest temporary health, here 300 and 400. For type 2
        // the first parameter, 30, becomes the current magic points.
        Assert.Equal((300, 400, 30),
            (rival.Charactor.CurTemporaryHp, rival.Charactor.MaxTemporaryHp, rival.Charactor.mData.CurMp));

        var monster = AddMonster(Sprout, new Vector3(9, 0, 9));
        var values = new p_attr_min { hp = 10, max_hp = 20, armor = 3, move_speed = 400 };
        // The list names the hero only. The rival and the monster are missing from it, so both
        // must be dead afterwards, and time moves the fight's clock to 30 seconds.
        Receive(new m_fight_attr_change_toc
        {
            time = 30,
            fight_infos = [new p_fight_init { gid = hero.gid, attr_min = values }],
        });
        Assert.Equal((10, 20, 3, true, true), (hero.Hp, hero.MaxHp, hero.Armor, rival.IsDead, monster.IsDead));
        Assert.Equal(30, FightManager.Instance.PassTime, 0.1f);
    }

    [Fact]
    public void Messages_add_remove_and_revive_entities()
    {
        var events = new List<string>();
        CoreDispatcher.AddEventListener<p_player[]>(CoreEvent.FIGHT_JOIN_PLAYER, roles => events.Add($"join {roles.Length}"));
        CoreDispatcher.AddEventListener<long>(CoreEvent.FIGHT_EXIT_PLAYER, id => events.Add($"exit {id}"));
        CoreDispatcher.AddEventListener<long>(CoreEvent.FIGHT_OFFLINE_PLAYER, id => events.Add($"offline {id}"));
        // Borrows the rival's attributes, so that the arriving players have a complete set.
        var values = rival.entityData.player!.props_1;
        var arrival = new m_fight_join_toc
        {
            roles =
            [
                null!,
                new p_player { role_id = Newcomer, hero_type = 10001, level = 20, camp = 1, props_1 = values },
                new p_player
                {
                    role_id = Companion,
                    hero_type = 1,
                    level = 20,
                    camp = 1,
                    props_1 = values,
                    ai_type = 1,
                    owner_id = Newcomer,
                },
            ],
        };
        Receive(arrival);
        // The same arrival comes twice. It must not leave second figures behind, which the search
        // for active figures after the exit would find.
        Receive(arrival);
        Assert.IsType<EntityPlayer>(Find(Newcomer));
        // An ai_type of 1 makes the companion a robot, while the newcomer without one becomes a
        // player.
        Assert.IsType<EntityRobot>(Find(Companion));
        Receive(new m_fight_offline_toc { roleid = Newcomer });
        // Only the newcomer is named. The companion goes too, because its owner_id points to the
        // newcomer.
        Receive(new m_fight_exit_pvp_toc { succ = true, roleid = Newcomer });
        Assert.Equal((null, null), (Find(Newcomer), Find(Companion)));
        Assert.DoesNotContain(EntityManager.Instance.EntityTransformParent.Children.ToArray(),
            static figure => figure is { Active: true, Name: "21" or "22" });
        // The null role is not counted, so each arrival gives 2. The companion's exit is reported
        // before its owner's.
        Assert.Equal(["join 2", "join 2", $"offline {Newcomer}", $"exit {Companion}", $"exit {Newcomer}"], events);

        // With `ty` -1000, the height of the ground counts.
        var place = new p_pos { tx = 3, ty = -1000, tz = 2 };
        Receive(new m_fight_add_char_toc
        {
            monsters = [null!, new p_monster { gid = 30, copy_id = Sprout, camp = 1, attr = FullHp, pos = place }],
        });
        // The null monster is skipped. The other one belongs to the server and stands at height 0,
        // not at -1000.
        Assert.Equal((100, true, new Vector3(3, 0, 2)), (Find(30)!.Hp, Find(30)!.entityData.isServerCtrl, Find(30)!.position));
        // The first message names the entity twice; a single later one still ends the takeover.
        Receive(new m_fight_take_over_toc { take_over_roleid = hero.gid, roleids = [30, 30] });
        Assert.True(Field.IsTakeOverHit(30));
        Receive(new m_fight_take_over_toc { take_over_roleid = Rival, roleids = [30] });
        Assert.False(Field.IsTakeOverHit(30));
        // The box is twice the range on each axis: 0.5 gives 1.
        Receive(new m_fight_add_scene_buff_toc { gid = 31, range = 0.5f, skill_id = 1001, skill_lv = 1, born_pos = new p_kvi() });
        Assert.Equal(Vector3.One, Find(31)!.entityData.boxSize);
        Receive(new m_fight_del_gid_toc { gid = [30, 31] });
        Assert.Equal((null, null), (Find(30), Find(31)));

        rival.Kill();
        // The second entry has no player and must be skipped without keeping the rival from being
        // revived.
        Receive(new m_fight_relive_char_toc
        {
            chars = [new p_char { player = rival.entityData.player, attrs = FullHp }, new p_char()],
        });
        Assert.Equal((false, 100), (rival.IsDead, rival.Hp));
    }

    [Fact]
    public void A_fight_that_is_left_while_monsters_are_added_takes_none_to_the_next_scene()
    {
        // The birth of the first monster changes the scene while the message is still being
        // handled. Monster 31 must then not be added, or it would turn up in the town.
        CoreDispatcher.AddEventListener<EntityBase>(CoreEvent.ENTITY_BORN, static _ => Scenes.SwapScene(Town));
        Receive(new m_fight_add_char_toc
        {
            monsters = [new p_monster { gid = 30, copy_id = Sprout }, new p_monster { gid = 31, copy_id = Sprout }],
        });
        StepUntil(static () => !Scenes.IsLoading);
        Assert.Equal((true, null, null), (Scenes.IsInCity, Find(30), Find(31)));
    }

    /// <summary>Messages outside a fight are dropped. From `m_fight_go_toc` on, they wait for the fight's scene.</summary>
    [Fact]
    public void Messages_of_a_running_fight_wait_until_its_scene_is_entered()
    {
        var events = new List<long>();
        CoreDispatcher.AddEventListener<long>(CoreEvent.FIGHT_OFFLINE_PLAYER, events.Add);
        Enter(Town);
        // The ids show when each message came: 1 before the fight and 4 after it are dropped,
        // while 2 is held until the scene is entered.
        Receive(new m_fight_offline_toc { roleid = 1 });
        Receive(new m_fight_go_toc());
        Receive(new m_fight_offline_toc { roleid = 2 });
        Scenes.SwapScene(QuietFight, 0, FightData(FightType.SINGLE_NORMAL, isSync: false));
        // Message 3 arrives just as the scene is entered. It must not overtake message 2, which
        // has been waiting longer.
        CoreDispatcher.AddEventListener(CoreEvent.SCENE_ENTER_SCENE,
            static () => Receive(new m_fight_offline_toc { roleid = 3 }));
        StepUntil(static () => !Scenes.IsLoading);
        StepFrames(2);
        Assert.Equal([2, 3], events);
        // Ends the fight for the model, so message 4 counts as one from outside.
        Receive(new m_fight_exit_toc());
        Enter(Town);
        Receive(new m_fight_offline_toc { roleid = 4 });
        Assert.Equal([2, 3], events);
    }

    /// <summary>
    /// Makes a new object at each use, so the messages and entities of a test do not share one.
    /// </summary>
    private static p_attr_min FullHp => new() { hp = 100, max_hp = 100, move_speed = 300 };

    private static EntityBase? Find(long gid) => EntityManager.Instance.GetUpdateEntity(gid);

    /// <summary>
    /// Dispatches a list of one message. In a running fight its effects are there when the call
    /// returns, so most checks can follow directly.
    /// </summary>
    private static void Receive(BaseToSC message) => NetAppLayer.Instance.Dispatch([message]);
}
