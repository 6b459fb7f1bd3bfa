/*
 * Builds C# source text that lets Lua scripts reach one type. WriteValues and WriteMembers pick
 * the members; usable ones add rows to List, and those that need code add static functions to
 * Code, to which the rows point. An ordinary function reads its arguments by stack index, uses the
 * member, pushes the results and returns their number. A marked member with simple types gets an
 * unmanaged function with a C signature instead. Callbacks and Problems fill up along the way, so
 * read the outputs after the writing.
 */
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>Generates the code that gives scripts access to a class's members, and the list of these members.</summary>
internal sealed class ScriptMemberWriter(INamedTypeSymbol type, string typeName)
{
    /// <summary>
    /// The mark alone is not enough: FastTypes must cover the types, and a method must have a
    /// single usable form. Otherwise the member quietly gets an ordinary function.
    /// </summary>
    private const string FastMark = "Engine.FastForScriptsAttribute";

    /// <summary>
    /// Holds whole registration rows as text, so a delegate type met many times is listed once.
    /// RegisterCallbacks also relies on it to end its recursion.
    /// </summary>
    private readonly HashSet<string> callbacks = [];
    private readonly List<(string Member, string Reason, Location Place)> problems = [];

    public StringBuilder List { get; } = new();

    /// <summary>
    /// The functions are private and List names them without a class, so both texts belong in the
    /// same generated class.
    /// </summary>
    public StringBuilder Code { get; } = new();

    public IEnumerable<string> Callbacks => callbacks;

    /// <summary>Members that are marked for scripts but can't be used by them.</summary>
    public IEnumerable<(string Member, string Reason, Location Place)> Problems => problems;

    /// <summary>
    /// The object comes first on the stack, so arguments of instance members start at index 2 and
    /// those of static members at 1.
    /// </summary>
    private string Self => $"LuaStack.Self<{typeName}>(L)";

    public void WriteValues()
    {
        foreach (var value in type.GetMembers().OfType<IFieldSymbol>().Where(static f => f.HasConstantValue))
            AddConstant(value.Name, $"0, {value.ConstantValue}");
    }

    /// <param name="areChosen">Whether the class names its members for scripts, which then include its constructors.</param>
    public void WriteMembers(IEnumerable<ISymbol> members, bool areChosen)
    {
        var all = members.ToList();
        foreach (var member in all)
        {
            // The order matters: text and common number constants become rows without a function,
            // while a constant of another type, such as bool, falls to the general field case and
            // gets only a getter. CanUse runs at most once for each member here, so a refusal is
            // recorded once.
            switch (member)
            {
                case IFieldSymbol { ConstantValue: string }:
                    AddConstant(member.Name, $"0, Text: {typeName}.{member.Name}");
                    break;
                case IFieldSymbol { ConstantValue: int or float or double }:
                    AddConstant(member.Name, $"0, (double){typeName}.{member.Name}");
                    break;
                case IFieldSymbol field when CanUse(field, ScriptTypes.FindObstacle(field.Type)):
                    WriteValue(field, field.Type, isRead: true, isWritten: !field.IsConst && !field.IsReadOnly);
                    break;
                case IPropertySymbol property when CanUse(property, FindObstacle(property)):
                    // A missing or non-public accessor counts as closed. So does an init-only
                    // setter, which can't be called after construction.
                    WriteValue(property, property.Type, IsOpen(property.GetMethod),
                        IsOpen(property.SetMethod) && !property.SetMethod!.IsInitOnly);
                    break;
                case IEventSymbol one when CanUse(one, ScriptTypes.FindObstacle(one.Type)):
                    RegisterCallbacks(one.Type);
                    WriteListeners(one);
                    break;
            }
        }
        var methods = all.OfType<IMethodSymbol>().ToList();
        foreach (var group in methods.Where(static m => m.MethodKind == MethodKind.Ordinary).GroupBy(static m => m.Name))
        {
            // Generic overloads only save the core a cast, so they are left out if scripts can use another one.
            var hasPlain = group.Any(static m => ScriptTypes.FindObstacle(m) is null);
            // A generic form beside a plain one is dropped before CanUse sees it and so raises no
            // problem. Without a plain form, CanUse refuses and records it.
            var forms = group.Where(m => !(hasPlain && m.IsGenericMethod) && CanUse(m, ScriptTypes.FindObstacle(m))).ToList();
            if (forms.Count > 0) WriteMethod(group.Key, forms);
        }
        // No constructors for a class with an `Instance`, which creates it, nor for components, which are added to objects.
        if (type.IsAbstract || (!areChosen && all.Any(static m => m is IPropertySymbol { IsStatic: true, Name: "Instance" }))
            || Symbols.Inherits(type, "Engine.Component")) return;
        var constructors = methods.Where(static m => m.MethodKind == MethodKind.Constructor);
        WriteConstructors(constructors.Where(m => CanUse(m, ScriptTypes.FindObstacle(m))).ToList());
    }

    private static bool IsOpen(IMethodSymbol? accessor) => accessor is { DeclaredAccessibility: Accessibility.Public };

    /// <summary>
    /// The value text carries all arguments after the name. Its leading 0 stands where other rows
    /// have the function's address; the number or the text follows.
    /// </summary>
    private void AddConstant(string name, string value) =>
        List.Append($"            new ScriptMember(ScriptMemberKind.Constant, \"{name}\", {value}),\n");

    private static string? FindObstacle(IPropertySymbol property) =>
        property.IsIndexer ? "scripts call methods, not indexers"
        : property.ReturnsByRef || property.ReturnsByRefReadonly ? "it gives a reference"
        : ScriptTypes.FindObstacle(property.Type);

    /// <summary>
    /// Records the reason as a side effect when it refuses, so a second call for the same member
    /// would report it twice. A constructor is reported as "new".
    /// </summary>
    private bool CanUse(ISymbol member, string? whyNot)
    {
        if (whyNot is null) return true;
        problems.Add(($"{type.Name}.{(member.Name == ".ctor" ? "new" : member.Name)}", whyNot, member.Locations[0]));
        return false;
    }

    private void WriteValue(ISymbol member, ITypeSymbol valueType, bool isRead, bool isWritten)
    {
        RegisterCallbacks(valueType);
        var owner = member.IsStatic ? typeName : type.IsValueType ? $"LuaStack.SelfCopy<{typeName}>(L)" : Self;
        var place = $"{owner}.{member.Name}";
        var isFast = Symbols.Has(member, FastMark) && FastTypes.Covers(valueType);
        if (isRead)
        {
            if (isFast) WriteFast("Getter", member, [], valueType, isAssignment: false);
            else Write(
                member.IsStatic ? "ClassGetter" : "Getter", member.Name, $"{ScriptTypes.PushKept(valueType, place)}; return 1;");
        }
        if (!isWritten) return;
        if (isFast) WriteFast("Setter", member, [valueType], null, isAssignment: true);
        else
        {
            var from = member.IsStatic ? 1 : 2;
            var value = ScriptTypes.AddNullCheck(valueType, ScriptTypes.Read(valueType, from.ToString()), from);
            Write(member.IsStatic ? "ClassSetter" : "Setter", member.Name, $"{place} = {value}; return 0;");
        }
    }

    /// <summary>
    /// An event Changed becomes two methods, AddChanged and RemoveChanged. C# removes a listener by
    /// delegate equality, so removal depends on the read giving an equal delegate for the same
    /// script function.
    /// </summary>
    private void WriteListeners(IEventSymbol one)
    {
        var place = one.IsStatic ? $"{typeName}.{one.Name}" : $"{Self}.{one.Name}";
        var listener = ScriptTypes.Read(one.Type, one.IsStatic ? "1" : "2");
        Write("Method", "Add" + one.Name, $"{place} += {listener}; return 0;");
        Write("Method", "Remove" + one.Name, $"{place} -= {listener}; return 0;");
    }

    private void WriteMethod(string name, List<IMethodSymbol> forms)
    {
        foreach (var form in forms)
        {
            RegisterCallbacks(form.ReturnType);
            foreach (var parameter in form.Parameters) RegisterCallbacks(parameter.Type);
        }
        var only = forms[0];
        if (forms.Count == 1 && Symbols.Has(only, FastMark) && FastTypes.Covers(only))
        {
            var parameters = only.Parameters.Select(static p => p.Type).ToArray();
            WriteFast("Method", only, parameters, only.ReturnsVoid ? null : only.ReturnType, isAssignment: false);
            return;
        }
        Write(only.IsStatic ? "ClassMethod" : "Method", name, Choose(forms, static f => f.IsStatic ? 1 : 2, Call));
    }

    private void WriteConstructors(List<IMethodSymbol> forms)
    {
        // There is no object on the stack yet, so arguments start at index 1.
        if (forms.Count == 0) return;
        foreach (var parameter in forms.SelectMany(static f => f.Parameters)) RegisterCallbacks(parameter.Type);
        Write("Constructor", "", Choose(
            forms, static _ => 1, f => $"LuaStack.Push(L, new {typeName}({Arguments(f, 1)})); return 1;"));
    }

    private string Call(IMethodSymbol method)
    {
        var first = method.IsStatic ? 1 : 2;
        var inputs = ScriptTypes.Inputs(method);
        var call = $"{(method.IsStatic ? typeName : Self)}.{method.Name}({Arguments(method, first)})";
        // The steps have a fixed order: read changed inputs into locals, call and push the return
        // value, write changed inputs back, then push ref and out values. Scripts thus get the
        // return value first. For an instance method bool TryGet(int id, out int count), id is
        // read at index 2, count lands in result1, and the text ends with "return 2;".
        var steps = inputs.Where(static p => IsChanged(p))
            .Select(p => $"var {ResultName(p)} = {ScriptTypes.Read(p, first + inputs.IndexOf(p))}").ToList();
        steps.Add(method.ReturnsVoid ? call : ScriptTypes.Push(method.ReturnType, call));
        steps.AddRange(inputs.Where(static p => IsChanged(p) && p.RefKind != RefKind.Ref)
            .Select(p => $"LuaStack.WriteBack(L, {first + inputs.IndexOf(p)}, {ResultName(p)})"));
        var results = method.Parameters.Where(static p => p.RefKind is RefKind.Out or RefKind.Ref).ToList();
        steps.AddRange(results.Select(static p => ScriptTypes.Push(p.Type, ResultName(p))));
        return $"{string.Join("; ", steps)}; return {results.Count + (method.ReturnsVoid ? 0 : 1)};";
    }

    /// <param name="demands">Off for callbacks, since the same type of callback serves annotated and plain arguments.</param>
    private static string Arguments(IMethodSymbol method, int first, bool demands = true)
    {
        // A ref or changed parameter is passed by its local, which the text before the call must
        // declare, as Call does. Out parameters take no stack index, so places are counted in
        // inputs, not by the ordinal that ResultName uses.
        var inputs = ScriptTypes.Inputs(method);
        return string.Join(", ", method.Parameters.Select(p => p.RefKind switch
        {
            RefKind.Out => $"out {Symbols.NameOf(p.Type)} {ResultName(p)}",
            RefKind.Ref => $"ref {ResultName(p)}",
            _ => IsChanged(p) ? ResultName(p) : ScriptTypes.Read(p, first + inputs.IndexOf(p), demands),
        }));
    }

    private static bool IsChanged(IParameterSymbol parameter) =>
        parameter.RefKind == RefKind.Ref || Symbols.Has(parameter, "Engine.ChangedForScriptsAttribute");

    private static string ResultName(IParameterSymbol parameter) => "result" + parameter.Ordinal;

    /// <summary>Chooses between overloads: the first one whose number and types of arguments fit.</summary>
    private string Choose(
        List<IMethodSymbol> forms, System.Func<IMethodSymbol, int> first, System.Func<IMethodSymbol, string> call)
    {
        if (forms.Count == 1) return call(forms[0]);
        var text = new StringBuilder("var count = LuaStack.Count(L);\n");
        // Forms with a params array come last, as they accept any larger count, and longer forms
        // go before shorter ones. The first fitting form wins, so another order can change which
        // overload a script gets.
        foreach (var form in forms.OrderBy(TakesRest).ThenByDescending(static f => f.Parameters.Length))
        {
            // The value start - 1 is the number of stack values before the arguments. An instance
            // form with one required and one optional input gives "count >= 2 && count <= 3".
            var (start, inputs, counts) = (first(form), ScriptTypes.Inputs(form), CountsOf(form));
            text.Append($"            if (count >= {start - 1 + counts.Least}");
            // For a params form Most is int.MaxValue, and the sum would overflow for an instance
            // method.
            if (!TakesRest(form)) text.Append($" && count <= {start - 1 + counts.Most}");
            // The forms that could take the same number of arguments, this one included. Beside
            // F(float), F(int) tests for a whole number, so 1.5 goes to F(float); beside F(string)
            // alone, F(int) accepts 1.5.
            var rivals = forms.Where(f => CountsOf(f).Least <= counts.Most && CountsOf(f).Most >= counts.Least).ToList();
            // Only required inputs are tested by type. C# puts them before optional ones, so they
            // are the first in the list.
            for (var i = 0; i < counts.Least; i++)
            {
                // Members with a single form cut fractions off. So do the others, unless a fraction speaks for another form.
                var cuts = !rivals.Any(f => ScriptTypes.Inputs(f).ElementAtOrDefault(i)?.Type.SpecialType
                    is SpecialType.System_Single or SpecialType.System_Double);
                text.Append($" && {ScriptTypes.Test(inputs[i].Type, start + i, cuts)}");
            }
            // The braces give each form its own scope, since several may declare the same result
            // name. The text of a call ends in a return, so the next test runs only if this one
            // fails.
            text.Append($")\n            {{\n                {call(form)}\n            }}\n");
        }
        // A call with a dot instead of a colon lacks the object itself.
        if (!forms[0].IsStatic && forms[0].MethodKind == MethodKind.Ordinary) text.Append($"            {Self}.ToString();\n");
        return text.Append($"            throw LuaStack.NoForm(L, {first(forms[0])});").ToString();
    }

    private static bool TakesRest(IMethodSymbol method) => method.Parameters.Any(static p => p.IsParams);

    /// <summary>How many arguments a form takes.</summary>
    private static (int Least, int Most) CountsOf(IMethodSymbol method)
    {
        var inputs = ScriptTypes.Inputs(method);
        // A params array may be empty, so it isn't required: F(int a, int b = 0, params string[]
        // rest) needs 1 argument and has no upper limit.
        var least = inputs.Count(static p => !p.HasExplicitDefaultValue && !p.IsParams);
        return (least, TakesRest(method) ? int.MaxValue : inputs.Count);
    }

    private void Write(string kind, string name, string body)
    {
        // The kind keeps Getter_X and Setter_X apart, and overloads share one function, so the
        // name is built without parameter types.
        var code = kind + "_" + name;
        List.Append($"            new ScriptMember(ScriptMemberKind.{kind}, \"{name}\", (nint)(delegate*<nint, int>)&{code}),\n");
        Code.Append($"        private static int {code}(nint L)\n        {{\n            {body}\n        }}\n\n");
    }

    private void WriteFast(
        string kind, ISymbol member, IReadOnlyList<ITypeSymbol> parameters, ITypeSymbol? result, bool isAssignment)
    {
        // The declared parameters, the pointer type and the C text describe one signature three
        // times and must change together. An instance method bool Has(string name) gives
        // "bool(*)(void*,const char*,size_t)" in C and "void*, byte*, nint, byte" for the pointer.
        var code = $"Fast{kind}_{member.Name}";
        var target = member.IsStatic ? typeName : $"FastCall.Self<{typeName}>(self)";
        var arguments = string.Join(", ", parameters.Select(static (p, i) => FastTypes.Read(p, "a" + i)));
        var call = isAssignment ? $"{target}.{member.Name} = {arguments}"
            : member is IMethodSymbol ? $"{target}.{member.Name}({arguments})" : $"{target}.{member.Name}";
        var declared = (member.IsStatic ? [] : new[] { "void* self" })
            .Concat(parameters.Select(static (p, i) => FastTypes.Declare(p, "a" + i)));
        var signature = (member.IsStatic ? [] : new[] { "void*" }).Concat(parameters.Select(FastTypes.NativeName));
        var native = result is null ? "void" : FastTypes.ResultName(result);
        // An exception that leaves an unmanaged function would end the process, so the catch hands
        // it to FastCall.Fail; the default value then only satisfies the signature.
        Code.Append($$"""
                    [System.Runtime.InteropServices.UnmanagedCallersOnly(CallConvs = new[] { typeof(System.Runtime.CompilerServices.CallConvCdecl) })]
                    private static {{(result is null ? "void" : FastTypes.ManagedName(result))}} {{code}}({{string.Join(", ", declared)}})
                    {
                        try { {{(result is null ? call : "return " + FastTypes.Give(result, call))}}; }
                        catch (System.Exception e) { FastCall.Fail(e);{{(result is null ? "" : " return default;")}} }
                    }


            """);
        // Static getters and setters have kinds of their own. A method is FastMethod either way,
        // and its signature lacks the leading void* if it is static.
        var owner = member.IsStatic && kind != "Method" ? "Class" : "";
        List.Append(
            $"            new ScriptMember(ScriptMemberKind.Fast{owner}{kind}, \"{member.Name}\", "
            + $"(nint)(delegate* unmanaged[Cdecl]<{FastTypes.PointerTypes(member.IsStatic, parameters, result)}>)&{code}, 0, "
            + $"\"{native}(*)({string.Join(",", signature)})\"),\n");
    }

    /// <summary>Registers the callback types within a type, so that script functions can be used for them.</summary>
    private void RegisterCallbacks(ITypeSymbol type)
    {
        if (type is IArrayTypeSymbol array) RegisterCallbacks(array.ElementType);
        if (type is not INamedTypeSymbol named) return;
        // A type that is no delegate is searched through its type arguments, so a list of
        // delegates registers the delegate type inside it.
        if (named.DelegateInvokeMethod is not { } invoke)
        {
            foreach (var argument in named.TypeArguments) RegisterCallbacks(argument);
            return;
        }
        var name = Symbols.NameOf(type);
        // Two parameters give ", a0, a1", which can follow another argument as it is; list drops
        // the leading comma for use on its own.
        var names = string.Concat(invoke.Parameters.Select(static (_, i) => $", a{i}"));
        var list = names.Length > 0 ? names.Substring(2) : "";
        // Plain calls pass up to four arguments without boxing.
        var call = invoke.ReturnsVoid ? $"f.{(invoke.Parameters.Length <= 4 ? "Call" : "Ask")}({list})"
            : ScriptTypes.IsPlain(invoke.ReturnType) ? $"f.AskFor<{Symbols.NameOf(invoke.ReturnType)}>({list})"
            : $"f.Ask<{Symbols.NameOf(invoke.ReturnType)}>(static (L, i) => {ScriptTypes.Read(invoke.ReturnType, "i")}{names})";
        // A row serves both directions: the first function wraps a script function as a delegate,
        // the second lets a script call a delegate, with arguments from index 2 on.
        var arguments = Arguments(invoke, 2, demands: false);
        var answer = invoke.ReturnsVoid ? $"(({name})callback)({arguments}); return 0;"
            : $"{ScriptTypes.Push(invoke.ReturnType, $"(({name})callback)({arguments})")}; return 1;";
        // The row is added before the delegate's own types are searched; otherwise a delegate that
        // takes or returns itself would recurse without end.
        if (!callbacks.Add($"new Engine.ScriptCallback(typeof({name}), static f => new {name}(({list}) => {call}), "
            + $"static (L, callback) => {{ {answer} }}),")) return;
        RegisterCallbacks(invoke.ReturnType);
        foreach (var parameter in invoke.Parameters) RegisterCallbacks(parameter.Type);
    }
}
