namespace Tours.Scenes;

/// <summary>Entities that don't fight: the things of the town, mounts, and drops.</summary>
internal static class ThingScenes
{
    /// <summary>The notice board, which loads last of the town's entities.</summary>
    private const int Board = 6;

    private const int Swordsman = 10001, Mage = 10002;

    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
        [new("street", BuildStreet), new("riders", BuildRiders), new("drops", BuildDrops)];

    /// <summary>Board and portal, a hero on foot, a rider with a pet, and a rider who gets off after two seconds.</summary>
    private static void BuildStreet()
    {
        Arena.OpenTown(new Vector3(-1.5f, 0, 10), 10);
        var rider = AddHero(2, new Vector3(-3, 0, 9), 501);
        var still = AddHero(3, new Vector3(-1, 0, 10.5f), 501);
        AddHero(4, new Vector3(0.6f, 0, 10.5f), 0);
        rider.petData = new p_map_pet { type_id = 2, level = 12, name = "雪狐" };
        AwaitModels(rider, still);
        Arena.After(2, () => ((EntityHero)still).horseID = 0);
        Arena.After(0, () =>
        {
            if (!rider.isMoving) rider.MoveTo(Vector3.UnitX);
            if (rider.position.X > 3) rider.MoveTo(-Vector3.UnitX);
            if (rider.position.X < -3) rider.MoveTo(Vector3.UnitX);
        }, again: true);
    }

    /// <summary>Both heroes on oxen, one of them from the side, and both on foot.</summary>
    private static void BuildRiders()
    {
        Arena.OpenTown(new Vector3(0, 0, 4), 7, 30);
        EntityBase[] heroes =
        [
            AddHero(2, new Vector3(-3, 0, 4.4f), 501), AddHero(3, new Vector3(-0.8f, 0, 4.4f), 501, Mage),
            AddHero(4, new Vector3(-2.6f, 0, 1.8f), 501, Mage), AddHero(5, new Vector3(-1.9f, 0, 3), 0),
            AddHero(6, new Vector3(0.6f, 0, 3), 0, Mage),
        ];
        AwaitModels(heroes);
        heroes[2].MoveTo(Vector3.UnitX);
    }

    /// <summary>Steps on until the heroes show with their mounts and pets, and the town with its people.</summary>
    public static void AwaitModels(params EntityBase[] heroes)
    {
        (GameQualityManager.Instance.HorseLevel, GameQualityManager.Instance.EntityVisibleLimit) = (1, 20);
        ScenesManager.Instance.currentScene!.UpdateEntityVisibleInfo();
        while (!Array.TrueForAll(heroes, IsThere)
            || ScenesManager.Instance.GetNpcEntityByConfigId(Board) is not { AvatarCtrl.IsModelShow: true })
        {
            World.StepUnseen();
        }

        static bool IsThere(EntityBase hero) =>
            hero is EntityHero { AvatarCtrl.IsModelShow: true, AnimatorCtrl.Animator: { } animator } one
            && animator.GetFloat("Ride") > 0 == one.horseID > 0
            && (one.petData is null || one.followingPet is { AvatarCtrl.IsModelShow: true });
    }

    /// <summary>Drops of every quality fall again and again; the hero comes by and takes them.</summary>
    private static void BuildDrops()
    {
        Arena.Open(7);
        var hero = Arena.AddHero(new Vector3(0, 0, -2.5f), 0);
        Arena.AwaitBirth(hero);
        var place = Arena.Middle + new Vector3(0, 0, 2);
        Arena.After(4, Throw, again: true);
        Arena.After(2, () => hero.PathTo(Arena.Middle, null, false));
        Throw();

        void Throw()
        {
            for (var i = 0; i < 4; i++)
            {
                var goods = new ConfigSerDataGoods { Name = "灯油", Quality = i + 1 };
                var template = new ConfigSerDataDropMonster { DropTemplate = 6001 + i % 2 };
                Arena.AddToTown(new EntityData
                {
                    entityType = EntityType.Drop,
                    name = $"灯油x{i + 1}",
                    display = [1, 0, 0, 0, 0, 0],
                    configId = 1,
                    bornPos = place,
                    modelId = template.DropTemplate,
                    bodySize = Vector3.One,
                    boxSize = Vector3.One,
                    targetGId = hero.gid,
                    dropParams = new DropEntry(place, place + new Vector3(i * 1.2f - 1.8f, 0, -1.2f),
                        template, goods, null, null, i + 1),
                });
            }
        }
    }

    public static EntityBase AddHero(long id, Vector3 place, int horse, int kind = Swordsman)
    {
        var data = ScenesManager.WrapCharToEntityData(kind)!;
        (data.gid, data.entityType, data.name) = (id, EntityType.Player, $"牧云生{id}");
        (data.bornPos, data.bornFace, data.horseID) = (place, 180, horse);
        (data.charId, data.attrId, data.moveSpeedPeace) = (kind, kind, 500);
        return Arena.AddToTown(data);
    }
}
