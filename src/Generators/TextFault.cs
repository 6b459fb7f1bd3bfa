using System.Collections.Generic;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Generators;

/// <summary>Reports faults in the texts that code is generated from as compiler errors, with file and line.</summary>
internal static class TextFault
{
    /// <summary>
    /// Not configurable, so that the compiler stops at once, without further errors from code that uses the faulty part.
    /// </summary>
    private static readonly DiagnosticDescriptor Kind = new(
        "TEXT001", "Mistake in a text from which code is generated", "{0}", "Texts",
        DiagnosticSeverity.Error, isEnabledByDefault: true, customTags: WellKnownDiagnosticTags.NotConfigurable);

    public static void ReportTo(SourceProductionContext output, string path, IEnumerable<(int Line, string What)> faults)
    {
        foreach (var (line, what) in faults)
        {
            var place = new LinePosition(line - 1, 0);
            var location = Location.Create(path, default, new LinePositionSpan(place, place));
            output.ReportDiagnostic(Diagnostic.Create(Kind, location, what));
        }
    }
}
