/*
 * Parses a small schema with a fault in six of its ten lines, and checks that `TableSchema.Parse`
 * reports each one and still returns the rest.
 */
using Generators;

namespace Game.Tests.Data;

public sealed class TableSchemaTests
{
    [Fact]
    public void Each_fault_names_its_line_and_the_rest_is_read()
    {
        var faults = new List<(int Line, string What)>();
        var tables = TableSchema.Parse("""
            Hero by Id
                ID int
                Name string
                Pets int[] -> Pet every 2
                Home int -> Towm
                Pet int[] -> Pet all 2
            Pet
            Pet by ID for scripts
                ID int
                ID int
            """, faults);
        Assert.Equal([1, 3, 5, 6, 7, 10], faults.Select(static fault => fault.Line).Order());
        Assert.Contains((5, "there is no table \"Towm\""), faults);
        Assert.Equal(["ID", "Pets", "Home"], tables[0].Columns.Select(static column => column.Name));
        Assert.True(tables[1].IsForScripts);
    }
}
