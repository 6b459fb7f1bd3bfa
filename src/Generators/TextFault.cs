using System.Collections.Generic;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Generators;

/// <summary>Tells slips in the texts that code is made from like the compiler's own errors, with file and line.</summary>
internal static class TextFault
{
    /// <summary>An error that cannot be switched off ends the compiler at once: what uses the faulty part brings no errors of its own.</summary>
    private static readonly DiagnosticDescriptor s_kind = new("TEXT001", "A slip in a text that code is made from", "{0}", "Texts",
        DiagnosticSeverity.Error, isEnabledByDefault: true, customTags: WellKnownDiagnosticTags.NotConfigurable);

    public static void ReportTo(SourceProductionContext output, string path, IEnumerable<(int Line, string What)> faults)
    {
        foreach (var (line, what) in faults)
        {
            var place = new LinePosition(line - 1, 0);
            output.ReportDiagnostic(Diagnostic.Create(s_kind, Location.Create(path, default, new LinePositionSpan(place, place)), what));
        }
    }
}
