/*
 * Lists class numbers that designers pick from; `All` is 0, the number that `JudgeCareerCondition`
 * accepts for anyone.
 */
namespace MORV.SceneExt;

/// <summary>The classes that designers choose from.</summary>
public enum CareerConditionType
{
    All = 0,
    Career10001 = 10001,
    Career10002 = 10002,
    Career10003 = 10003,
    Career10011 = 10011,
    Career10012 = 10012,
    Career10021 = 10021,
    Career10022 = 10022,
    Career10031 = 10031,
    Career10032 = 10032,
}
