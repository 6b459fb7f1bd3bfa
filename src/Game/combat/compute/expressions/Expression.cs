namespace ComputeExpression;

/// <summary>A parsed formula from a table. It is always computed in whole numbers, which wrap around.</summary>
public abstract class Expression
{
    public abstract int GetValue(ContextGetter getter);
}

public sealed class ConstExpression(int value) : Expression
{
    public static readonly ConstExpression Zero = new(0);

    public override int GetValue(ContextGetter getter) => value;
}

/// <summary>A value of the hit.</summary>
public sealed class FieldExpression(FieldDeclar field) : Expression
{
    public override int GetValue(ContextGetter getter) => getter.GetValue(field);
}

public sealed class OpExpression(Expression exp1, OperatorType op, Expression exp2) : Expression
{
    /// <summary>The text of each <see cref="OperatorType"/>.</summary>
    public static readonly string[] OpToken = ["+", "-", "*", "/", "%", "=", "!=", "<", "<=", ">", ">=", "&", "|"];

    public override int GetValue(ContextGetter getter)
    {
        var left = exp1.GetValue(getter);
        // "and" and "or" evaluate their right side only if it matters.
        if (op == OperatorType.And) return left != 0 && exp2.GetValue(getter) != 0 ? 1 : 0;
        if (op == OperatorType.Or) return left != 0 || exp2.GetValue(getter) != 0 ? 1 : 0;
        var right = exp2.GetValue(getter);
        return op switch
        {
            OperatorType.Add => unchecked(left + right),
            OperatorType.Sub => unchecked(left - right),
            OperatorType.Mul => unchecked(left * right),
            // 0 / 0 gives NaN, which becomes 0.
            OperatorType.Div => (int)((float)left / right),
            OperatorType.Mod => right switch { 0 => left, -1 => 0, _ => left % right },
            OperatorType.Eq => left == right ? 1 : 0,
            OperatorType.NotEq => left != right ? 1 : 0,
            OperatorType.LT => left < right ? 1 : 0,
            OperatorType.LE => left <= right ? 1 : 0,
            OperatorType.GT => left > right ? 1 : 0,
            OperatorType.GE => left >= right ? 1 : 0,
            _ => 0,
        };
    }
}

public enum OperatorType
{
    Add,
    Sub,
    Mul,
    Div,
    Mod,
    Eq,
    NotEq,
    LT,
    LE,
    GT,
    GE,
    And,
    Or,
}
