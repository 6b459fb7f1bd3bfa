/*
 * Feeds small snippets of C# to the script binding and listed class generators and checks the
 * errors they report. Each snippet passes through Generate, which compiles it in memory against
 * the assemblies of the running test and returns the generators' own diagnostics. Errors of the C#
 * compiler in a snippet are not among them, so a case can name a missing type on purpose.
 */
using Generators;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;

namespace Game.Tests;

/// <summary>A class or member that cannot be used as its attribute says ends the build with an error that names it.</summary>
public class MarkedClassTests
{
    /// <summary>
    /// The host lists the assemblies of the running program in this one string, joined by the
    /// platform's path separator. The snippets need them to resolve the attributes and base classes
    /// they use.
    /// </summary>
    private static readonly MetadataReference[] References = Array.ConvertAll<string, MetadataReference>(
        ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator),
        static path => MetadataReference.CreateFromFile(path));

    /// <summary>
    /// Assert.Single fails on no diagnostic as well as on two, so a faulty member must be reported
    /// exactly once. The expected text is only a part of the message.
    /// </summary>
    [Theory]
    [InlineData("[ForScripts] public class Odd { public Span<int> Rest => default; }", "\"Odd.Rest\": scripts have nothing like Span<int>")]
    [InlineData("[ForScripts] public class Odd { public T Get<T>() => default!; }", "\"Odd.Get\": it has type parameters")]
    [InlineData("[ForScripts] public class Odd { public int this[int i] => i; }", "\"Odd.this[]\": scripts call methods, not indexers")]
    [InlineData("[ForScripts] public class Odd { public static int[,]? Grid; }", "\"Odd.Grid\": a script's table has one dimension")]
    [InlineData("[ForScripts] public class Odd { public Odd(nint place) { } }", "\"Odd.new\": scripts have nothing like nint")]
    [InlineData("[ForScripts] public class Odd { public Missing? Lost; }", "\"Odd.Lost\": there is no type Missing")]
    [InlineData("public delegate void Fill(out int to); [ForScripts] public class Odd { public event Fill? Asked; }",
        "\"Odd.Asked\": a script's function cannot")]
    [InlineData("[ChapterKind(ChapterTriggerType.Story)] public class Odd(int a) : ChapterTriggerBase { int b = a; }", "\"Odd\" has a kind but cannot be made")]
    [InlineData("public class Basis { } [BuffKind(BuffTypeEnum.Stun)] public class Odd : Basis { }", "\"Odd\" has a kind but cannot be made")]
    public void The_build_names_a_class_or_member_that_cannot_be_used(string code, string expected) =>
        Assert.Contains(expected, Assert.Single(Generate(code)).GetMessage());

    /// <summary>
    /// Get&lt;T&gt; alone is an error in the cases above. Here a plain Get stands beside it, and
    /// Place, whose nint would be refused too, is marked as not for scripts.
    /// </summary>
    [Fact]
    public void Members_that_scripts_can_do_without_cause_no_error() => Assert.Empty(Generate(
        "[ForScripts] public class Even { public T Get<T>() => default!; public object? Get() => null; [NotForScripts] public nint Place; }"));

    private static IEnumerable<Diagnostic> Generate(string code)
    {
        // Using directives must come before any type, so they are put in front of the snippet.
        code = "using System; using Engine; using MORV.EntityExt.Buffers; using MORV.SceneExt;" + code;
        CSharpGeneratorDriver.Create(new ScriptBindingGenerator(), new ListedClassGenerator()).RunGeneratorsAndUpdateCompilation(
            CSharpCompilation.Create("Sample", [CSharpSyntaxTree.ParseText(code)], References), out _, out var problems);
        return problems;
    }
}
