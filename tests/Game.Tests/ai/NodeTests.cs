/*
 * Runs one behaviour tree node at a time, built from JSON, in a small arranged situation and
 * compares the first letters of its results with a table. A row of the table goes to the test
 * method, which builds the node, lets Arrange create the owner and its surroundings, and then
 * alternates between running the node and letting the game think for one step. The same node
 * object serves two owners in turn, so Renew has to come between them, and the entities of the
 * first must be gone before the second is arranged.
 */
using System.Globalization;
using BT;

namespace Game.Tests.Ai;

/// <summary>
/// Rows that differ in one number show where a limit lies: ActionAlarmAlly 6 succeeds with a friend
/// at 4, while ActionAlarmAlly 3 fails with the same friend. The length of the third string also
/// sets how often the node runs, so "RRS" means three runs with a step of thinking after each.
/// </summary>
public sealed class NodeTests : AiTest
{
    /// <summary>
    /// A node with its arguments, the situation, and the results of its first runs: Running, Success, Fail. The situation gives
    /// the distance of an "enemy", a "friend", the "target" or a "remembered" target, the owner's "hp", "armor" and "seek" range,
    /// and the skill that is "chosen" or that the owner is "using".
    /// </summary>
    public static readonly TheoryData<string, string, string> Cases = new()
    {
        { "CodeForMyself 2", "", "RS" },
        { "ActionIdle 3", "", "RRS" },
        { "ActionMove 1", "", "S" },
        { "ActionPatrol 0", "", "S" },
        { "ActionEscort 2", "", "RS" },
        { "ActionAddSeekRange", "", "F" },
        { "ActionAlarmAlly 6", "friend 4", "F" },
        { "ActionAlarmAlly 6", "target 3 friend 4", "S" },
        { "ActionAlarmAlly 3", "target 3 friend 4", "F" },
        { "ActionAttack 90,2001", "target 1", "RR" },
        { "ActionAttack 90,2001", "target 5", "F" },
        { "ActionAttackHitAttack 9,2001,2002", "target 1", "RR" },
        { "ActionAttackHitAttack 9,2001,2002", "target 5", "F" },
        { "ActionBanAllSkill true", "", "S" },
        { "ActionBreakSkill true", "", "S" },
        { "ActionBreakSkill false", "", "F" },
        { "ActionBreakSkill false", "target 1 using 2001", "SF" },
        { "ActionCommonAttack 5", "target 1", "RR" },
        { "ActionCommonAttack 5", "target 5", "F" },
        { "ActionDodgeDangerous", "", "F" },
        { "ActionEscape 2", "", "F" },
        { "ActionEscape 3", "remembered 3", "RRF" },
        { "ActionFakeGuide \"a\"", "", "S" },
        { "ActionFindEnemy 2", "", "F" },
        { "ActionFindEnemy 2", "enemy 8", "RS" },
        { "ActionFindEnemy 2", "enemy 1", "F" },
        { "ActionMoveAround 2,2,5", "", "F" },
        { "ActionMoveAround 3,2,5", "target 3", "RRS" },
        { "ActionOnceAttack 2,2001", "", "F" },
        { "ActionOnceAttack 0,2001", "", "S" },
        { "ActionOnceAttack 2,2001", "enemy 9", "RRS" },
        { "ActionOnceAttack 2,2001", "enemy 1", "RRR" },
        { "ActionRotate 0,90", "", "S" },
        { "ActionRotate 1,0", "", "F" },
        { "ActionRotate 1,0", "target 3", "S" },
        { "ActionSaySomthing \"a\",0,1", "", "S" },
        { "ActionSearchTarget 4,-1,0,6,0,1", "enemy 5", "S" },
        { "ActionSearchTarget 4,1,0,6,0,1", "enemy 5", "F" },
        { "ActionSearchTarget 4,-1,0,4,0,1", "enemy 5", "F" },
        { "ActionToPoint [1,0,0],0", "", "S" },
        { "ActionToPoint [9,0,0],2", "", "RRF" },
        { "ActionToScenePoint 2", "", "RS" },
        { "ActionToSkillRange 3", "target 5", "F" },
        { "ActionToSkillRange 3", "chosen 2001 target 5", "RRF" },
        { "ActionToSkillRange 3", "chosen 2001 target 1", "S" },
        { "ActionTwoAttack 2,2001,2002", "target 3", "RR" },
        { "ActionTwoAttack 2,2001,2002", "target 5", "S" },
        { "ActionUISaySomthing \"a\",1", "", "S" },
        { "ActionWait 0.15", "", "RRS" },
        { "ActionWaitSkillFinish -1", "", "S" },
        { "ActionWaitSkillFinish 2", "target 1 using 2001", "RRF" },
        { "ConAttr true", "", "F" },
        { "ConDistance false", "", "S" },
        { "ConEscort true", "", "F" },
        { "ConFindTarget false", "", "S" },
        { "ConFollow true", "", "F" },
        { "ConBrokeArmor 2,false", "armor 1", "SSF" },
        { "ConBrokeArmor 0,true", "armor 1", "SF" },
        { "ConBrokeArmor 0,true", "", "F" },
        { "ConCheckFightTime true,0,0", "", "S" },
        { "ConCheckFightTime true,0,9", "", "F" },
        { "ConCheckFightTime true,5,0", "", "F" },
        { "ConCommonAtkRange true", "target 1", "S" },
        { "ConCommonAtkRange true", "target 5", "F" },
        { "ConDangerous true", "", "F" },
        { "ConHPPercent true,-50,0", "hp 51", "S" },
        { "ConHPPercent true,-50,0", "hp 100", "F" },
        { "ConHPPercent false,-50,0", "hp 100", "S" },
        { "ConInSkillRange true", "target 1", "S" },
        { "ConInSkillRange true", "target 5", "F" },
        { "ConInterval 0.15", "", "SFS" },
        { "ConInvalidTarget true", "", "S" },
        { "ConInvalidTarget true", "target 3", "F" },
        { "ConOnceBeAttacked true", "hp 100", "F" },
        { "ConOnceBeAttacked true", "hp 90", "SF" },
        { "ConOnceHP true,-80", "hp 20", "SF" },
        { "ConOnceHP true,-80", "hp 21", "F" },
        { "ConOnceInRange true,4", "target 3", "SF" },
        { "ConOnceInRange true,4", "target 5", "F" },
        { "ConRole true", "", "F" },
        { "ConSeekNearby true,4,7,5", "enemy 4", "S" },
        { "ConSeekNearby true,4,7,5", "enemy 6", "F" },
        { "ConSeekNearby true,4,2,5", "enemy 4", "F" },
        { "ConSeekRange true", "seek 2900 enemy 2.5", "S" },
        { "ConSeekRange true", "seek 2900 enemy 1.5", "F" },
        { "ConTargetHPPercent true,-50,1", "", "F" },
        { "ConTargetHPPercent true,-50,1", "target 3", "S" },
        { "ConUsingSkill true", "", "F" },
        { "ConUsingSkill true", "target 1 using 2001", "S" },
        { "ConValidTarget true,true", "target 3", "SF" },
        { "ConValidTarget true,false", "target 3", "SS" },
        { "ConValidTargetBrokeArmor true,false", "target 3", "F" },
        { "ConWarnRange true", "target 3", "S" },
        { "ConWarnRange true", "", "F" },
    };

    /// <summary>Each node runs for two entities, one after the other.</summary>
    [Theory]
    [MemberData(nameof(Cases))]
    public void Each_node_returns_the_right_results(string node, string situation, string expected)
    {
        Scenes.GetConfigScene(Court)!.DefaultPos = [0, 0, -8];
        // The split stops at the first space, so arguments may contain spaces. "ConHPPercent
        // true,-50,0" becomes the type ConHPPercent with the args [true,-50,0]; without arguments
        // the list is empty.
        var words = node.Split(' ', 2);
        var root = BTNodeBuilder.buildByJson(new JsonNode(Json.Deserialize(
            $$"""{"type": "{{words[0]}}", "args": [{{(words.Length > 1 ? words[1] : "")}}]}""")))!;
        // The second life shows whether Renew clears what the first one left in the node.
        // ConOnceHP, for example, succeeds once and then fails, and has to succeed again for the
        // new owner.
        for (var life = 0; life < 2; life++)
        {
            var owner = Arrange(situation);
            // The letters of `expected` serve just as a counter here; string.Concat drives the
            // runs, one for each letter.
            Assert.Equal(expected, string.Concat(expected.Select(_ =>
            {
                // The result is read before the step of thinking, so the first letter belongs to
                // the situation exactly as it was arranged.
                var result = root.RunNode(owner).ToString()[0];
                // Time has to pass between runs. With steps of about 0.1 seconds, ActionWait 0.15
                // is still running at 0 and 0.1 and succeeds at 0.2.
                Think(1);
                return result;
            })));
            // An entity that still moves in a direction couldn't take a path.
            Assert.False(owner.Entity.isMoving);
            root.Renew();
            // An enemy or friend left over from the first life would otherwise stand in the
            // situation of the second.
            EntityManager.Instance.DisposeAllEntity();
        }
        AssertNoErrors();
    }

    /// <summary>
    /// Applies the situation as pairs of a word and a number, from left to right, so "target 1
    /// using 2001" sets the target before the attack begins. An empty text leaves the owner alone,
    /// and an unknown word is ignored.
    /// </summary>
    private static AICtrl Arrange(string situation)
    {
        // The ranges that start an alert or a fight are emptied, so that the state machine doesn't
        // react to a nearby enemy by itself while a node is tried.
        var owner = AddMonster(OldSprout);
        (owner.entityData.combatRange, owner.entityData.guardRange) = (0, null);
        // No tree is passed, because the test runs the node by hand.
        var ai = GiveAi(owner, new ConfigSerDataAI());
        var words = situation.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i < words.Length; i += 2)
        {
            var value = float.Parse(words[i + 1], CultureInfo.InvariantCulture);
            // The number becomes an x coordinate, so it equals the distance only as long as the
            // owner stands at the origin.
            var place = new Vector3(value, 0, 0);
            switch (words[i])
            {
                // The camps look crossed because the owner is a monster: an entity of the camp
                // Friend is its enemy, and one of the camp Enemy is its friend.
                case "enemy": Add(place, EntityCampMask.Friend); break;
                // The friend stands on the other side of the owner. With "target 3 friend 4" it is
                // 4 from the owner but 7 from the target, so a range of 6 shows from where a node
                // measures.
                case "friend": Add(-place, EntityCampMask.Enemy); break;
                case "target": ai.SetCurrValidTarget(new EntityInfo(Add(place, EntityCampMask.Friend))); break;
                // Just the id is stored on the owner; the entity doesn't become the current
                // target.
                case "remembered": owner.targetAIGId = Add(place, EntityCampMask.Friend).gid; break;
                case "hp": owner.SetCurrHpValue((int)(owner.MaxHp * value / 100)); break;
                // The number has no effect, but the loop reads pairs, so the word still needs one.
                case "armor": ai.BlackBoard.BeBrokeArmor = true; break;
                case "chosen": ai.BlackBoard._FirstNonCdSkill = ai.GetSkillConf((int)value); break;
                // Checked at once, since a refused attack would leave the node in a different
                // situation from the one the row describes.
                case "using": Assert.True(ai.Attack((int)value)); break;
                case "seek": owner.SeekRange = (int)value; break;
            }
        }
        return ai;
    }
}
