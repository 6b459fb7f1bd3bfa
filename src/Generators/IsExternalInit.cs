namespace System.Runtime.CompilerServices;

/// <summary>Needed for records in the older framework that generators run on.</summary>
internal static class IsExternalInit;
