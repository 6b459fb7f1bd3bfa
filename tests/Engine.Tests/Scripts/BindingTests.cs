/*
 * Drives C# classes from Lua and Lua functions from C#, checking how values, lists, callbacks and
 * errors cross over. Two tables hold one-line expressions with their result or error text; the
 * tests after them need several steps. Run executes a script and Value evaluates an expression,
 * both on the same Lua state, so a global such as c set by one call is there for the next.
 * Counter.Made[^1] gives the C# side of the counter that a script created last.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class BindingTests : ScriptTest
{
    /// <summary>
    /// Pairs a Lua expression with the value it must give in C#. Describe picks its form by the
    /// arguments: 1 and 1.5 reach different ones. Trailing nils count as arguments, so Places(nil,
    /// 1, nil) is 3 and Join('a', 1, nil) ends in an empty item. Low(-1) keeps the lowest eight
    /// bits, 255. Sizes adds up each inner list, so {1, 2}, {} and {3} give 3|0|3. Shorten shows
    /// that a passed table receives the changes made to the list, removals included. The quaternion
    /// row fixes the order of the factors, since swapping them would flip the sign.
    /// </summary>
    public static TheoryData<string, object?> Expressions => new()
    {
        { "Counter(4).Value", 4 },
        { "Counter().Value", 3 },
        { "Counter(1):Add(2):Add(3).Value", 6 },
        { "Counter(1):Describe('n')", "n1" },
        { "Counter(1):Describe(1)", "#2" },
        { "Counter(1):Describe(1.5)", "1.5" },
        { "Counter(1):Describe('n', 2)", "n2" },
        { "Counter(1):Describe('n', 2.5)", "n2" },
        { "Counter(1):Describe('n', 2, true)", "n2!" },
        { "Counter(5):Scale(0.5, 2)", 5 },
        { "Counter(5):Greet('小狐')", "你好，小狐" },
        { "Counter(5):Greet('')", "你好，" },
        { "Counter(5):Greet(0.1 + 0.2) .. Counter(5):Greet(7)", "你好，0.3你好，7" },
        { "Counter(5):Greet(nil) .. Counter.Join(nil)", "你好，" },
        { "Counter.Largest({Counter(2), Counter(7), Counter(3)}).Value", 7 },
        { "Counter.Sum(1, 2, 3)", 6 },
        { "Counter.Places(nil, 1, nil)", 3 },
        { "Counter.Label", "zero" },
        { "(function() local c = Counter() c.Label = 'x' local l = Counter.Label c.Label = 'zero' return l .. c.Label end)()", "xzero" },
        { "Counter.Kind .. Counter.Step", "plain0.5" },
        { "table.concat({Counter(5):Take(3)}, ' ')", "2 3" },
        { "table.concat({Counter(5):Take(3, true)}, ' ')", "0 5" },
        { "Counter.Join('a')", "a" },
        { "Counter.Join('a', 1, nil)", "a+1+" },
        { "table.concat(Counter.Turned {1, 'b', 3})", "3b1" },
        { "Counter(1):Low(-1)", 255 },
        { "Counter(1):Add('2').Value", 3 },
        { "TheCounter.Instance:Add(2) == TheCounter.Instance", true },
        { "StringBuilder('four').Length", 4 },
        { "Mood.Merry", 5 },
        { "Counter(1).Mood == Mood.Merry", true },
        { "Counter(1).Name", null },
        { "Undeclared", null },
        { "SceneObject('Gate').Name", "Gate" },
        { "(function() local m = Material() m:Set('_Heat', 3) return m:GetFloat('_Heat') end)()", 3 },
        { "tostring(Vector3(1, 2, 3) * 2 + Vector3(0, 0, 1))", "(2, 4, 7)" },
        { "Vector3(1, 2, 3) == Vector3(1, 2, 3)", true },
        { "Vector3(1, 2, 3) == nil", false },
        { "Vector2(3, 4):Length()", 5 },
        { "Satchel.Mood", null },
        { "(function() Satchel.Mood = Mood.Merry local had = Satchel.Mood Satchel.Mood = nil return had end)()", 5 },
        { "(function() Satchel.Place = Vector3(1, 2, 3) Satchel.Weight = 2 return Satchel.Place.y + Satchel.Weight end)()", 4 },
        { "Satchel.Sizes {{1, 2}, {}, {3}}", "3|0|3" },
        { "Satchel.Sizes({{1}}, {{'a', 'b'}, {'c'}})", "121" },
        { "Satchel.Doubled({1, 2})[2]", 4 },
        { "Satchel.Heaviest(Counter(1), Counter(4)).Value", 4 },
        { "Satchel.Heaviest()", null },
        { "Satchel.Pick(2) .. Satchel.Pick 'two'", "number 2text two" },
        { "Satchel.Pick({Counter(), Counter()})", "2 Merry" },
        { "Satchel.Pick({Counter()}, Mood.Calm)", "1 Calm" },
        { "table.concat({select(2, Satchel.Raise(4, 3))}, ' ')", "7 now 7" },
        { "(function() local t = {1, 5, 2, 9} Satchel.Shorten(t) return table.concat(t, ' ') end)()", "1 2" },
        { "Quaternion(0, 1, 0, 0) * Quaternion(1, 0, 0, 0) == Quaternion(0, 0, -1, 0)", true },
    };

    [Theory]
    [MemberData(nameof(Expressions))]
    public void Scripts_use_the_members_of_core_classes(string expression, object? expected) =>
        Assert.Equal(expected, Value(expression));

    /// <summary>
    /// Pairs a faulty expression with a part of its message. Some calls stand in extra parentheses
    /// because a call returned directly is a tail call in Lua, which drops the caller's frame and
    /// with it the position test:1:; parentheses prevent that. Argument numbers leave out the
    /// object before the colon, so the second argument of Scale is #2. The row with a cast pointer
    /// passes a value that is no Counter at all, which has to be refused by its type and not
    /// followed.
    /// </summary>
    [Theory]
    [InlineData("Counter(1):Describe({}, 1)", "Counter:Describe: no form takes (a table, a number)")]
    [InlineData("Counter(1).Describe('n')", "colon")]
    [InlineData("(Counter(1):Add('much'))", "test:1: bad argument #1 to Counter:Add: number expected, got a text")]
    [InlineData("Counter('much')", "bad argument #1 to Counter: number expected, got a text")]
    [InlineData("Counter.Largest()", "bad argument #1 to Counter.Largest: table expected, got nothing")]
    [InlineData("Counter.Largest {Counter(), 7}", "bad argument #1 to Counter.Largest: item 2: Counter expected, got a number")]
    [InlineData("Counter.Sum(1, 2, {})", "bad argument #3 to Counter.Sum: number expected, got a table")]
    [InlineData("Counter(1).Secret", "no member 'Secret'")]
    [InlineData("Counter(1).naMe", "no member 'naMe'; it is written Name")]
    [InlineData("Counter.Name", "no member 'Name'; its objects have it")]
    [InlineData("(function() Counter.Name = 'n' end)()", "no member 'Name' that can be set; its objects have it")]
    [InlineData("TheCounter()", "attempt to call")]
    [InlineData("TheCounter.Instance:Hide()", "no member 'Hide'")]
    [InlineData("StringBuilder('four'):Clear()", "no member 'Clear'")]
    [InlineData("Counter(1):Break()", "the spring broke")]
    [InlineData("Counter.MakeBroken()", "the lid broke")]
    [InlineData("Counter(5):Scale(1, -1)", "no such times")]
    [InlineData("(Counter(5):Scale(1, 'much'))", "test:1: bad argument #2 to Counter:Scale: number expected, got a text")]
    [InlineData("Counter.Scale(nil, 1, 1)", "Counter expected")]
    [InlineData("Counter.Scale(require('ffi').cast('void *', 2 ^ 40), 1, 1)", "Counter expected")]
    [InlineData("Counter(5):Greet({})", "bad argument #1 to Counter:Greet: text expected, got a table")]
    [InlineData("Counter.Measure(nil)", "bad argument #1 to Counter.Measure: text expected, got nil")]
    [InlineData("Counter.MeasureAfter(nil, function() return Counter(2):Add(1) end)",
        "bad argument #1 to Counter.MeasureAfter: text expected, got nil")]
    [InlineData("error(setmetatable({}, {__tostring = error}))", "an error that is a table")]
    [InlineData("(function() local c = Counter(1) c.Place = Vector2(1, 2) end)()",
        "Counter.Place: Vector3 expected, got a Vector2")]
    [InlineData("(function() local c = Counter(1) c.Place.x = 5 end)()", "set the whole one")]
    [InlineData("(function() Satchel.Names[3] = 'c' end)()", "no place 3 among 2")]
    [InlineData("(function() Satchel.Names[1] = {} end)()", "text expected, got a table")]
    [InlineData("Satchel.Names.first", "no 'first'")]
    [InlineData("require 'nowhere'", "no script 'nowhere'")]
    [InlineData("error('by itself')", "by itself")]
    public void Mistakes_raise_errors_with_traceback(string expression, string expected)
    {
        var error = Assert.Throws<LuaException>(() => Value(expression));
        Assert.Contains(expected, error.Message);
        Assert.Contains("stack traceback:", error.Message);
        // Messages about wrong arguments are meant for script authors, so they must not carry .NET
        // stack frames, whose lines begin with this text.
        if (error.Message.Contains("expected")) Assert.DoesNotContain("   at ", error.Message);
        // The same mistake must also be an ordinary Lua error that a script can catch: pcall then
        // returns false, and the expression falls through to 'caught'.
        Assert.Equal("caught", Run($"return pcall(function() return {expression} end) and 'missed' or 'caught'")[0]);
    }

    [Fact]
    public void Long_numbers_stay_exact()
    {
        // The first whole number that a double cannot hold: it would round to 2^53. Hence ids
        // travel as text, both when set here and when read back below.
        const long id = (1L << 53) + 1;
        Run($"c = Counter(1) c.Id = '{id}'");
        Assert.Equal(id, Counter.Made[^1].Id);
        Assert.Equal(id.ToString(), Value("c.Id"));
        // The LL suffix makes a 64-bit integer in LuaJIT, a second way to pass an id without loss.
        // Plain numbers, as in the next script, are accepted too, but reading still gives text.
        Run($"c.Id = {long.MinValue}LL");
        Assert.Equal(long.MinValue, Counter.Made[^1].Id);
        Run("c.Id = 12");
        Assert.Equal("12", Value("c.Id"));
    }

    [Fact]
    public void Values_of_every_kind_pass_in_both_directions()
    {
        // A zero byte would end a C string early, and 255 is not valid in UTF-8, so these bytes
        // survive only if they are passed with their length and left undecoded.
        byte[] bytes = [0, 255, 0, 128];
        // The verbatim string leaves the backslashes for Lua, which reads them as decimal byte
        // values.
        Run(@"c = Counter(1) c.Bytes = '\0\255\0\128' c.Place = Vector3(1, 2, 3)");
        var counter = Counter.Made[^1];
        Assert.Equal(bytes, counter.Bytes);
        Assert.Equal(new Vector3(1, 2, 3), counter.Place);
        Assert.Equal(255, Value("c.Bytes:byte(2)"));
        Assert.Equal(2, Value("c.Place.y"));

        object?[] values = [null, true, 7, 2.5, "text", new Vector2(1, 2), counter];
        foreach (var value in values)
        {
            counter.Anything = value;
            // Looks idle but crosses over twice: reading turns the C# value into a script value,
            // and assigning turns it back.
            Run("c.Anything = c.Anything");
            Assert.Equal(value, counter.Anything);
        }
        Run("c.Anything = {1, 'two', third = 3}");
        var table = Assert.IsType<LuaTable>(counter.Anything);
        // ToArray covers just the numbered places 1 and 2; the named entry is reached by its key.
        Assert.Equal([1, "two"], table.ToArray());
        Assert.Equal(3, table["third"]);
        // As a Lua number, 2^60 would print as 1.1529215046068e+18, so seeing all its digits shows
        // that long keys arrive as text as well.
        counter.Anything = new OrderedDictionary<long, string> { [1L << 60] = "by id" };
        Assert.Equal("1152921504606846976 by id",
            Value("(function() for id, text in pairs(c.Anything) do return id .. ' ' .. text end end)()"));
    }

    [Fact]
    public void Changes_that_a_script_makes_in_a_list_reach_the_core()
    {
        Satchel.Names = ["a", "b"];
        // Lua counts from 1, so names[2] is Names[1] and rows[1][2] is Rows[0][1] in C#. The
        // script also reads names[3], past the end, which must give nil and not an error.
        Run("""
            local names, rows = Satchel.Names, Satchel.Rows
            names[2], rows[1][2], Satchel.Owners[1] = 'new', 7, Counter(9)
            seen = table.concat(names, ' ') .. #names .. select('#', unpack(names)) .. tostring(names[3])
            for i, row in ipairs(rows) do seen = seen .. ' ' .. i .. row[2] end
            """);
        Assert.Equal(("new", 7, 9), (Satchel.Names[1], Satchel.Rows[0][1], Satchel.Owners[0].Value));
        // Made up of the joined names, the length 2, the count 2 from unpack, nil for the missing
        // third name, and then each row's number followed by its second item: 1 with 7, and 2 with
        // 4.
        Assert.Equal("a new22nil 17 24", Value("seen"));
        // Scripts can iterate over lists that grow, too.
        Assert.Equal(true,
            Value("(function() for _, made in ipairs(Counter.Made) do if made.Value == 9 then return true end end end)()"));
        // A list can be passed wherever a table can.
        Assert.Equal("8|7", Value("Satchel.Sizes(Satchel.Rows)"));
        // The second row is {3, 4}, so its first item doubled is 6, and 6 - 2 is 4.
        Assert.Equal("4", Value("tostring(Satchel.Doubled(Satchel.Rows[2])[1] - 2)"));
    }

    [Fact]
    public void A_core_object_is_always_the_same_script_object()
    {
        // Add returns its own counter. The comparison alone could be met by an equality
        // metamethod, but a table key is looked up by identity, so the second half proves that no
        // new wrapper was made.
        Assert.Equal(true, Value("(function() c = Counter(1) return c:Add(1) == c and ({[c] = true})[c:Add(1)] end)()"));
        Run("c.Anything = Counter(1)");
        // The counter from the script just above is the last one made, so ^2 is c itself.
        Counter.Made[^2].Anything = new QuietCounter();
        Assert.Equal(3, Value("c.Anything.Value"));
    }

    [Fact]
    public void A_listener_is_removed_by_the_function_that_was_added()
    {
        Run("c, sum = Counter(1), 0 function listen(value) sum = sum + value end c:AddChanged(listen) c:Add(1)");
        // Collects garbage on both sides while the listener is attached. It must go on working,
        // and RemoveChanged must still find the delegate that belongs to listen.
        State.CollectAll();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        State.Collect();
        Run("c:Add(1) c:RemoveChanged(listen) c:Add(1)");
        // The listener receives the new value: 2 after the first Add and 3 after the second. Had
        // the removal failed, the third would have added 4 and made 9.
        Assert.Equal(5, Value("sum"));
    }

    [Fact]
    public void Callbacks_work_in_both_directions()
    {
        // The id is a long and reaches the function as text, hence tonumber. For "four" and 3 the
        // answer is 4 + 3.
        Run("c = Counter(1) c.Weigh = function(name, id) return #name + tonumber(id) end c.Ended = function() ended = true end");
        var counter = Counter.Made[^1];
        Assert.Equal(7, counter.Weigh!("four", 3));
        Run("c.Anything = c.Weigh d = Counter(1) function d.Weigh() return 'heavy' end");
        // A wrong answer from a Lua function surfaces in the C# caller, and the message blames the
        // answer and not an argument.
        var fault = Assert.Throws<ScriptArgumentException>(() => Counter.Made[^1].Weigh!("", 0));
        Assert.StartsWith("the function's answer: number expected", fault.Message);
        counter.Ended!();
        Assert.Equal(true, Value("ended"));
        var calls = 0;
        // Now the other way round: C# delegates are stored in the same properties and called by
        // the script.
        counter.Ended = () => calls++;
        counter.Weigh = static (name, id) => name.Length * (int)id;
        Assert.Equal(12, Value("(function() c.Ended() return c.Weigh('four', 3) end)()"));
        Assert.Equal(1, calls);
    }

    [Fact]
    public void Callbacks_take_and_return_lists()
    {
        // An absent mood arrives as nil, so Sort puts 0 in its place, whereas Merry arrives as its
        // number, 5.
        Run("""
            function Satchel.Sort(numbers, mood) return {mood or 0, 3} end
            function Satchel.Judge(numbers) return #numbers > 1 and 0.5 or nil end
            function Satchel.Asked(answer) answer(6) end
            """);
        Assert.Equal([5, 3], Satchel.Sort!([1], Mood.Merry));
        Assert.Equal([0, 3], Satchel.Sort([], null));
        // Judge returns nil for a list of one item, which must become null and not 0.
        Assert.Equal((0.5f, null), (Satchel.Judge!([1, 2]), Satchel.Judge([1])));
        var answer = 0;
        // A C# delegate is itself the argument here; the Lua function calls it with 6.
        Satchel.Asked!(number => answer = number);
        Assert.Equal(6, answer);
    }

    [Fact]
    public void Errors_pass_through_both_sides_many_times()
    {
        // The error starts in C#, passes through the Lua function as a Lua error and returns to C#
        // as a LuaException.
        Run("c = Counter(1) c.Ended = function() c:Break() end");
        var ended = Counter.Made[^1].Ended!;
        // Repeated so often that anything left behind by a single crossing, such as a stack slot,
        // would add up and show.
        for (var i = 0; i < 1000; i++)
        {
            var error = Assert.Throws<LuaException>(ended);
            Assert.Contains("the spring broke", error.Message);
        }
        Assert.Equal("alive", Value("'alive'"));
    }

    /// <summary>
    /// The listener is added inside a coroutine and must still be called after that coroutine has
    /// yielded and resumed. The counter goes from 1 to 3 and then to 6, and seen holds the last
    /// value.
    /// </summary>
    [Fact]
    public void Coroutines_call_the_core() => Assert.Equal(6, Value("""
        (function()
          local c = Counter(1)
          local co = coroutine.wrap(function() c:AddChanged(function(v) seen = v end) c:Add(2) coroutine.yield() c:Add(3) end)
          co() co()
          return seen
        end)()
        """));

    [Fact]
    public void Scripts_are_found_by_module_name()
    {
        // Dots in a module name stand for the slashes of the script's path.
        Scripts["panels/bag"] = "return {size = 4}";
        Assert.Equal(4, Value("require('panels.bag').size"));
        Scripts["broken"] = "this is no script";
        // A script that does not parse must be reported under its own name and line, not those of
        // the script that required it.
        Assert.Contains("broken.lua:1:", Assert.Throws<LuaException>(() => Value("require 'broken'")).Message);
    }
}
