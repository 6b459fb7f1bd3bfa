using System.Globalization;

namespace ComputeExpression;

/// <summary>
/// Parses formulas like <c>atk.Crit - def.UnCrit * 2</c>. Operators apply from left to right, except that a stronger one takes
/// the right operand of the operator before it: a &amp; b + c * d is a &amp; ((b + c) * d), and the tables are written for that.
/// </summary>
public sealed class ExpressionParser
{
    private const string Operators = "+-*/%!=<>&|";
    private const string Open = "(", Close = ")";

    private int next;

    public static ExpressionParser Default { get; } = new();

    /// <summary>The tokens of the last text.</summary>
    public List<string> Tokens { get; } = [];

    /// <summary>Null for an empty or incomplete text.</summary>
    public Expression? Parse(string content)
    {
        ParseTokens(content);
        next = 0;
        var expression = ParseExpression();
        return expression is null || next == Tokens.Count ? expression : throw new ArgumentException("op:" + Tokens[next]);
    }

    public static int OpPriority(string op) => op switch
    {
        "=" or "!=" or ">" or ">=" or "<" or "<=" => 1,
        "+" or "-" => 2,
        "*" or "/" or "%" => 3,
        _ => 0,
    };

    public static bool IsOpChar(char c) => Operators.Contains(c);

    public static bool IsParen(char c) => c is '(' or ')';

    /// <summary>Adjacent operator characters form one token, whether or not such an operator exists.</summary>
    private void ParseTokens(string content)
    {
        Tokens.Clear();
        for (var start = 0; start < content.Length;)
        {
            var end = start + 1;
            if (IsOpChar(content[start]))
                while (end < content.Length && IsOpChar(content[end])) end++;
            else if (!IsParen(content[start]) && content[start] != ' ')
                while (end < content.Length && content[end] != ' ' && !IsOpChar(content[end]) && !IsParen(content[end])) end++;
            // Cells of tables may hold line breaks and tabs.
            if (content[start..end].Trim() is { Length: > 0 } token) Tokens.Add(token);
            start = end;
        }
    }

    /// <summary>Parses up to the end, or up to the closing parenthesis.</summary>
    private Expression? ParseExpression()
    {
        var left = ParseOperand();
        while (left is not null && PeekOperator() is { } op)
        {
            next++;
            var right = ParseOperand();
            while (right is not null && PeekOperator() is { } stronger && OpPriority(stronger) > OpPriority(op))
            {
                next++;
                right = Combine(right, stronger, ParseOperand());
            }
            left = Combine(left, op, right);
        }
        return left;
    }

    private string? PeekOperator() => next < Tokens.Count && Tokens[next] != Close ? Tokens[next] : null;

    private Expression? ParseOperand()
    {
        if (next == Tokens.Count || IsOpChar(Tokens[next][0]) || Tokens[next] == Close) return null;
        var token = Tokens[next++];
        if (token != Open) return GenerateExpression(token);
        var inner = ParseExpression();
        if (next == Tokens.Count || Tokens[next] != Close) throw new ArgumentException("op:" + Open);
        next++;
        return inner;
    }

    private static Expression? GenerateExpression(string token) =>
        int.TryParse(token, NumberStyles.None, CultureInfo.InvariantCulture, out var value) ? new ConstExpression(value)
        : FieldDeclar.Parse(token) is { } field ? new FieldExpression(field) : null;

    private static OpExpression? Combine(Expression left, string op, Expression? right)
    {
        if (right is null) return null;
        var type = Array.IndexOf(OpExpression.OpToken, op);
        return type < 0 ? throw new ArgumentException("op:" + op) : new OpExpression(left, (OperatorType)type, right);
    }
}
