namespace System.Runtime.CompilerServices;

/// <summary>Lets the older framework that generators run on use records.</summary>
internal static class IsExternalInit;
