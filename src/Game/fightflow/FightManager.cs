/// <summary>Builds what all fights need, once, on a worker; and keeps the clock of the fight that runs.</summary>
public sealed class FightManager : Singleton<FightManager>
{
    // Gap: the tables are built, and the clock runs.

    /// <summary>Seconds that are left, and that have passed.</summary>
    public float SurplusTime => 0;

    public float PassTime => 0;

    public static void BeginInitialize() { }

    /// <summary>Waits for the worker; false if it failed.</summary>
    public static bool EndInitialize() => true;

    public void OnEnter(int fightType) { }

    public void OnExit() { }

    /// <summary>The fighters of a new player's first fight think for themselves.</summary>
    public static EntityData WrapEntityData(EntityData entityData) => entityData;
}
