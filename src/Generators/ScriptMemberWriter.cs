using System.Collections.Generic;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>Writes the code that carries a class's members to scripts and the list that names them.</summary>
internal sealed class ScriptMemberWriter(INamedTypeSymbol type, string typeName)
{
    private const string FastMark = "Engine.FastForScriptsAttribute";

    private readonly HashSet<string> callbacks = [];

    public StringBuilder List { get; } = new();

    public StringBuilder Code { get; } = new();

    public IEnumerable<string> Callbacks => callbacks;

    private string Self => $"LuaStack.Self<{typeName}>(L)";

    public void WriteValues()
    {
        foreach (var value in type.GetMembers().OfType<IFieldSymbol>().Where(static f => f.HasConstantValue))
            List.Append($"            new ScriptMember(ScriptMemberKind.Constant, \"{value.Name}\", 0, {value.ConstantValue}),\n");
    }

    public void WriteMembers(IEnumerable<ISymbol> members)
    {
        var all = members.ToList();
        foreach (var member in all)
        {
            switch (member)
            {
                case IFieldSymbol { ConstantValue: string }:
                    List.Append($"            new ScriptMember(ScriptMemberKind.Constant, \"{member.Name}\", 0, Text: {typeName}.{member.Name}),\n");
                    break;
                case IFieldSymbol { ConstantValue: int or float or double }:
                    List.Append($"            new ScriptMember(ScriptMemberKind.Constant, \"{member.Name}\", 0, (double){typeName}.{member.Name}),\n");
                    break;
                case IFieldSymbol field when ScriptTypes.CanPass(field.Type):
                    WriteValue(field, field.Type, isRead: true, isWritten: !field.IsConst && !field.IsReadOnly);
                    break;
                case IPropertySymbol property when !property.IsIndexer && !property.ReturnsByRef && !property.ReturnsByRefReadonly
                    && ScriptTypes.CanPass(property.Type):
                    WriteValue(property, property.Type, IsOpen(property.GetMethod),
                        IsOpen(property.SetMethod) && !property.SetMethod!.IsInitOnly);
                    break;
                case IEventSymbol one when one.Type is INamedTypeSymbol { TypeKind: TypeKind.Delegate } callback && Learn(callback):
                    WriteListeners(one);
                    break;
            }
        }
        foreach (var group in all.OfType<IMethodSymbol>()
            .Where(static m => m.MethodKind == MethodKind.Ordinary && ScriptTypes.CanPass(m)).GroupBy(static m => m.Name))
            WriteMethod(group.Key, group.ToList());
        // A class that hands out its one instance makes it itself.
        if (!all.Any(static m => m is IPropertySymbol { IsStatic: true, Name: "Instance" }))
            WriteConstructors(all.OfType<IMethodSymbol>().Where(static m => m.MethodKind == MethodKind.Constructor && ScriptTypes.CanPass(m)));
    }

    private static bool IsOpen(IMethodSymbol? accessor) => accessor is { DeclaredAccessibility: Accessibility.Public };

    private void WriteValue(ISymbol member, ITypeSymbol valueType, bool isRead, bool isWritten)
    {
        if (valueType is INamedTypeSymbol { TypeKind: TypeKind.Delegate } callback && !Learn(callback)) return;
        var place = member.IsStatic ? $"{typeName}.{member.Name}" : $"{Self}.{member.Name}";
        var isFast = Symbols.Has(member, FastMark) && FastTypes.Covers(valueType);
        if (isRead)
        {
            if (isFast) WriteFast("Getter", member, [], valueType, isAssignment: false);
            else Write(member.IsStatic ? "ClassGetter" : "Getter", member.Name, $"{ScriptTypes.Push(valueType, place)}; return 1;");
        }
        // A script holds a copy of a structure.
        if (!isWritten || (!member.IsStatic && type.IsValueType)) return;
        if (isFast) WriteFast("Setter", member, [valueType], null, isAssignment: true);
        else Write(member.IsStatic ? "ClassSetter" : "Setter", member.Name,
            $"{place} = {ScriptTypes.Read(valueType, member.IsStatic ? 1 : 2)}; return 0;");
    }

    private void WriteListeners(IEventSymbol one)
    {
        var place = one.IsStatic ? $"{typeName}.{one.Name}" : $"{Self}.{one.Name}";
        var listener = ScriptTypes.Read(one.Type, one.IsStatic ? 1 : 2);
        Write("Method", "Add" + one.Name, $"{place} += {listener}; return 0;");
        Write("Method", "Remove" + one.Name, $"{place} -= {listener}; return 0;");
    }

    private void WriteMethod(string name, List<IMethodSymbol> forms)
    {
        forms.RemoveAll(f => !f.Parameters.All(p => p.Type is not INamedTypeSymbol { TypeKind: TypeKind.Delegate } c || Learn(c))
            || (f.ReturnType is INamedTypeSymbol { TypeKind: TypeKind.Delegate } r && !Learn(r)));
        if (forms.Count == 0) return;
        var only = forms[0];
        if (forms.Count == 1 && Symbols.Has(only, FastMark) && FastTypes.Covers(only))
        {
            WriteFast("Method", only, only.Parameters.Select(static p => p.Type).ToArray(), only.ReturnsVoid ? null : only.ReturnType, false);
            return;
        }
        Write("Method", name, Choose(name, forms, static f => f.IsStatic ? 1 : 2, Call));
    }

    private void WriteConstructors(IEnumerable<IMethodSymbol> constructors)
    {
        // Components come into being on their objects.
        if (type.IsAbstract || type.IsStatic || Symbols.Inherits(type, "Engine.Component")) return;
        var forms = constructors.ToList();
        if (forms.Count > 0)
            Write("Constructor", "", Choose(type.Name, forms, static _ => 1, f => $"LuaStack.Push(L, new {typeName}({Arguments(f, 1)})); return 1;"));
    }

    private string Call(IMethodSymbol method)
    {
        var target = method.IsStatic ? typeName : Self;
        var call = $"{target}.{method.Name}({Arguments(method, method.IsStatic ? 1 : 2)})";
        var results = method.Parameters.Where(static p => p.RefKind == RefKind.Out).Select(static p => ScriptTypes.Push(p.Type, ResultName(p)))
            .Prepend(method.ReturnsVoid ? call : ScriptTypes.Push(method.ReturnType, call)).ToList();
        return $"{string.Join("; ", results)}; return {results.Count - (method.ReturnsVoid ? 1 : 0)};";
    }

    private static string Arguments(IMethodSymbol method, int place) => string.Join(", ", method.Parameters.Select(p =>
        p.RefKind == RefKind.Out ? $"out {Symbols.NameOf(p.Type)} {ResultName(p)}" : ScriptTypes.Read(p, place++)));

    private static string ResultName(IParameterSymbol parameter) => "result" + parameter.Ordinal;

    /// <summary>Several forms of one name: the first whose number and kinds of arguments fit.</summary>
    private string Choose(
        string name, List<IMethodSymbol> forms, System.Func<IMethodSymbol, int> first, System.Func<IMethodSymbol, string> call)
    {
        if (forms.Count == 1) return call(forms[0]);
        var text = new StringBuilder("var count = LuaStack.Count(L);\n");
        foreach (var form in forms.OrderBy(TakesRest).ThenByDescending(static f => f.Parameters.Length))
        {
            var (start, inputs) = (first(form), ScriptTypes.Inputs(form));
            var most = start - 1 + inputs.Count;
            var least = most - inputs.Count(static p => p.HasExplicitDefaultValue || p.IsParams);
            text.Append($"            if (count >= {least}");
            if (!TakesRest(form)) text.Append($" && count <= {most}");
            for (var i = 0; i < inputs.Count && start + i <= least; i++)
                text.Append($" && LuaStack.Is<{ScriptTypes.TestedName(inputs[i].Type)}>(L, {start + i})");
            text.Append($")\n            {{\n                {call(form)}\n            }}\n");
        }
        // Called with a dot, the object itself is what is missing.
        if (!forms[0].IsStatic && forms[0].MethodKind == MethodKind.Ordinary) text.Append($"            {Self}.ToString();\n");
        return text.Append($"            throw new ScriptArgumentException(\"no form of {name} takes these arguments\");").ToString();
    }

    private static bool TakesRest(IMethodSymbol method) => method.Parameters.Any(static p => p.IsParams);

    private void Write(string kind, string name, string body)
    {
        var code = kind + "_" + name;
        List.Append($"            new ScriptMember(ScriptMemberKind.{kind}, \"{name}\", (nint)(delegate*<nint, int>)&{code}),\n");
        Code.Append($"        private static int {code}(nint L)\n        {{\n            {body}\n        }}\n\n");
    }

    private void WriteFast(string kind, ISymbol member, IReadOnlyList<ITypeSymbol> parameters, ITypeSymbol? result, bool isAssignment)
    {
        var code = $"Fast{kind}_{member.Name}";
        var target = member.IsStatic ? typeName : $"FastCall.Self<{typeName}>(self)";
        var arguments = string.Join(", ", parameters.Select(static (p, i) => FastTypes.Read(p, "a" + i)));
        var call = isAssignment ? $"{target}.{member.Name} = {arguments}"
            : member is IMethodSymbol ? $"{target}.{member.Name}({arguments})" : $"{target}.{member.Name}";
        var declared = (member.IsStatic ? [] : new[] { "void* self" }).Concat(parameters.Select(static (p, i) => FastTypes.Declare(p, "a" + i)));
        var signature = (member.IsStatic ? [] : new[] { "void*" }).Concat(parameters.Select(FastTypes.NativeName));
        var native = result is null ? "void" : FastTypes.ResultName(result);
        Code.Append($$"""
                    [System.Runtime.InteropServices.UnmanagedCallersOnly(CallConvs = new[] { typeof(System.Runtime.CompilerServices.CallConvCdecl) })]
                    private static {{(result is null ? "void" : FastTypes.ManagedName(result))}} {{code}}({{string.Join(", ", declared)}})
                    {
                        try { {{(result is null ? call : "return " + FastTypes.Give(result, call))}}; }
                        catch (System.Exception e) { FastCall.Fail(e);{{(result is null ? "" : " return default;")}} }
                    }


            """);
        List.Append(
            $"            new ScriptMember(ScriptMemberKind.Fast{(member.IsStatic && kind != "Method" ? "Class" : "")}{kind}, \"{member.Name}\", "
            + $"(nint)(delegate* unmanaged[Cdecl]<{FastTypes.PointerTypes(member.IsStatic, parameters, result)}>)&{code}, 0, "
            + $"\"{native}(*)({string.Join(",", signature)})\"),\n");
    }

    /// <summary>Sees to it that script functions can serve as such callbacks; false when they cannot.</summary>
    private bool Learn(INamedTypeSymbol callback)
    {
        var invoke = callback.DelegateInvokeMethod;
        if (invoke is null || !ScriptTypes.CanPass(invoke) || invoke.Parameters.Any(static p => p.RefKind == RefKind.Out)) return false;
        var name = Symbols.NameOf(callback);
        var names = string.Join(", ", invoke.Parameters.Select(static (_, i) => "a" + i));
        // The plain calls take up to four arguments without boxing them.
        var call = invoke.ReturnsVoid && invoke.Parameters.Length <= 4 ? $"f.Call({names})"
            : invoke.ReturnsVoid ? $"f.Ask({names})" : $"f.AskFor<{Symbols.NameOf(invoke.ReturnType)}>({names})";
        var arguments = Arguments(invoke, 2);
        var answer = invoke.ReturnsVoid ? $"(({name})callback)({arguments}); return 0;"
            : $"{ScriptTypes.Push(invoke.ReturnType, $"(({name})callback)({arguments})")}; return 1;";
        callbacks.Add($"new Engine.ScriptCallback(typeof({name}), static f => new {name}(({names}) => {call}), "
            + $"static (L, callback) => {{ {answer} }}),");
        return true;
    }
}
