namespace ComputeExpression;

/// <summary>A sum out of a table, read once. It is always worked out in whole numbers, which wrap around.</summary>
public abstract class Expression
{
    public abstract int GetValue(ContextGetter getter);
}

public sealed class ConstExpression(int value) : Expression
{
    public static readonly ConstExpression Zero = new(0);

    public override int GetValue(ContextGetter getter) => value;
}

/// <summary>Something that the hit knows.</summary>
public sealed class FieldExpression(FieldDeclar field) : Expression
{
    public override int GetValue(ContextGetter getter) => getter.GetValue(field);
}

public sealed class OpExpression(Expression exp1, OperatorType op, Expression exp2) : Expression
{
    /// <summary>By operator.</summary>
    public static readonly string[] OpToken = ["+", "-", "*", "/", "%", "=", "!=", "<", "<=", ">", ">=", "&", "|"];

    public override int GetValue(ContextGetter getter)
    {
        var left = exp1.GetValue(getter);
        // What "and" and "or" needn't know, they don't ask.
        if (op == OperatorType.And) return left != 0 && exp2.GetValue(getter) != 0 ? 1 : 0;
        if (op == OperatorType.Or) return left != 0 || exp2.GetValue(getter) != 0 ? 1 : 0;
        var right = exp2.GetValue(getter);
        return op switch
        {
            OperatorType.Add => unchecked(left + right),
            OperatorType.Sub => unchecked(left - right),
            OperatorType.Mul => unchecked(left * right),
            // Nothing by nothing is no number, and counts as 0.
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
