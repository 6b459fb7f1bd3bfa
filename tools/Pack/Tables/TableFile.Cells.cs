using Generators;

namespace Pack.Tables;

/// <summary>Handles lines whose number of cells differs from the number of columns.</summary>
internal sealed partial class TableFile
{
    /// <summary>
    /// Reports the columns without a cell, or the cells without a column. The other cells are still used, so that
    /// further errors are reported, too.
    /// </summary>
    /// <param name="sample">A row with the right number of cells.</param>
    private string[] FitCells(int line, string[] header, string[] cells, string[] sample)
    {
        // The most likely reason is a single blank between two cells.
        var hint = Array.Exists(cells, static cell => cell.Contains(' ')) ? "; separate cells by two blanks or a tab" : "";
        var counts = $"(cells: {cells.Length}, columns: {header.Length}{hint})";
        if (cells.Length < header.Length)
        {
            var fitted = Enumerable.Repeat("-", header.Length).ToArray();
            var places = CellMatch.Match(cells, sample);
            for (var i = 0; i < cells.Length; i++) fitted[places[i]] = cells[i];
            Fault(line, string.Join(", ", header.Where((_, i) => !places.Contains(i))), "the cell is missing " + counts);
            return fitted;
        }
        var kept = CellMatch.Match(sample, cells);
        var rest = string.Join(", ", cells.Where((_, i) => !kept.Contains(i)).Select(static cell => $"\"{cell}\""));
        faults.Add($"{Path.GetFileName(path)}, line {line}: there is no column for {rest} {counts}.");
        return Array.ConvertAll(kept, cell => cells[cell]);
    }

    /// <summary>The next row with a cell for each column, or the last one before.</summary>
    private static string[] FindSample(string[] lines, int number, TableColumn?[] columns) =>
        lines[number..].Concat(lines[..number].Reverse())
            .Where(static line => !line.StartsWith('#')).Select(static line => Gap().Split(line.Trim()))
            .FirstOrDefault(cells => cells.Length == columns.Length && !Array.Exists(columns, column => column?.Name == cells[0]))
        ?? Array.ConvertAll(columns, static column => column?.ItemType == "text" ? "text" : "0");
}
