/*
 * Compares the message catalogue with known facts of the protocol and with the classes it lists.
 * Counts are checked against minimums, and single ids and initial values are spot checks.
 * Reflection then confirms that the field list of a class names the same fields, in the same order
 * and with the same values, as the class itself.
 */
using System.Reflection;

namespace Game.Tests.Net.Wire;

public class MessageCatalogueTests
{
    [Fact]
    public void The_catalogue_has_at_least_the_messages_of_the_servers()
    {
        // Minimums let the catalogue grow but not shrink. Ids are grouped by hundreds, so 202 and
        // 221 both count as group 2.
        var classes = MessageCatalogue.AllClasses();
        (int Least, int Count)[] parts =
        [
            (1260, classes.Count(type => type.Name.StartsWith("m_"))),
            (216, classes.Count(type => type.Name.StartsWith("p_"))),
            (3845, classes.Sum(type => type.Fields.Length)),
            (763, MessageCatalogue.Rows.Length),
            (90, MessageCatalogue.Rows.Select(row => row.id / 100).Distinct().Count()),
            (32, MessageCatalogue.Rows.Count(row => row.IsHandledByCore)),
        ];
        Assert.All(parts, static part => Assert.InRange(part.Count, part.Least, int.MaxValue));
        // A row states which directions exist and separately holds their classes. A stated
        // direction without a class makes the second sum smaller.
        Assert.Equal(
            MessageCatalogue.Rows.Sum(row => (row.HasTos ? 1 : 0) + (row.HasToc ? 1 : 0)),
            MessageCatalogue.Rows.Sum(row => (row.tos != null ? 1 : 0) + (row.toc != null ? 1 : 0)));
    }

    [Fact]
    public void Some_messages_are_sent_under_another_id_than_their_own_number()
    {
        // Classes with id 0 are skipped, since the cast needs a `BaseToSC` and would throw for
        // another object.
        var messages = MessageCatalogue.AllClasses().Where(type => type.Id != 0).Select(type => (BaseToSC)type.Create());
        var different = messages.Where(message => message.__ID != ((IWireObject)message).Class.Id).ToList();
        Assert.InRange(different.Count, 10, int.MaxValue);
        Assert.Contains(different, message => message is m_play_reward_tos { __ID: 3121 });
    }

    /// <summary>
    /// The cases cover both directions, one alone and none. Id 207 still has a row, so `Find` must
    /// not return null for it.
    /// </summary>
    [Theory]
    [InlineData(202, "m_client_login_tos", "m_client_login_toc")]
    [InlineData(205, null, "m_client_enter_game_toc")]
    [InlineData(207, null, null)]
    [InlineData(221, "m_client_watch_other2_tos", null)]
    [InlineData(9010, "m_variant_card_just_change_tos", "m_variant_card_just_change_toc")]
    public void An_id_names_the_classes_of_both_directions(int id, string? tos, string? toc)
    {
        var row = MessageCatalogue.Find(id)!;
        Assert.Equal((tos, toc), (row.tos?.Name, row.toc?.Name));
    }

    [Fact]
    public void Objects_begin_with_the_values_of_the_catalogue()
    {
        // Initial values differ by class, even for fields of the same name such as `succ`. Strings
        // start empty, but `roles` starts as null.
        Assert.Equal((-1L, 1), (new p_buff().next_time, new p_buff().level));
        Assert.True(new m_client_login_toc().succ);
        Assert.False(new m_play_chain_answer_toc().succ);
        Assert.Equal("", new m_client_login_tos().account);
        Assert.Null(new m_client_login_toc().roles);
    }

    [Fact]
    public void Field_lists_have_the_fields_of_the_classes_in_their_order()
    {
        foreach (var type in MessageCatalogue.AllClasses())
        {
            var sample = type.Create();
            var declared = sample.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public);
            Assert.Equal(declared.Select(field => field.Name), type.Fields.Select(field => field.Name));
            // Random values tell fields of one type apart, which equal initial values would not.
            // The seed is the class id, so a failure can be repeated.
            MessageFiller.Fill(sample, new Random(type.Id));
            Assert.Equal(declared.Select(field => field.GetValue(sample)), type.Fields.Select(field => field.ValueIn(sample)));
        }
    }
}
