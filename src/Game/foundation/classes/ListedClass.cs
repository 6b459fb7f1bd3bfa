namespace GameBase.UtilsExt;

/// <summary>How to make objects of one class, as the build wrote it down.</summary>
/// <param name="Init">The public operation that is named for the class with "Init" behind it, if it has one.</param>
public sealed record ListedClass<T>(Type Type, int[] Kinds, Func<T> Make, InitOperation<T>? Init = null);

/// <summary>What a class takes when one of its objects is set up from plain values.</summary>
/// <param name="Types">One for each parameter.</param>
/// <param name="Call">Takes as many values as there are parameters; that of an enumeration is an int.</param>
/// <param name="Read">The values of the object's fields that are named like the parameters.</param>
public sealed record InitOperation<T>(Type[] Types, Action<T, IReadOnlyList<object?>> Call, Func<T, object?[]> Read);
