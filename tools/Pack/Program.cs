/*
 * Checks the content, packs its recipes, then adds the patch files and, if a third folder is
 * given, the older package. Faults gather in one list, which Packer.Run gets too, and the steps
 * after it run only while that list is empty. The exit code is 0 for success or help, 1 for faults
 * and 2 for wrong arguments.
 */
using System.Diagnostics;
using Engine;
using Engine.Generated;
using GameCore.LayerExt;
using Pack.Art;
using Pack.Bundles;
using Pack.Stories;
using Pack.Tables;
using Pack.Texts;

// The slice takes what follows the two folders: nothing or one argument passes, while a fourth
// argument leads to the usage text.
if (args is not [var content, var package, .. { Length: <= 1 } older])
{
    Console.Error.WriteLine("""
        Usage: Pack CONTENT-FOLDER PACKAGE-FOLDER [OLDER-FOLDER]
        The third folder gets the package of the version before, from which a client can be updated.
        """);
    return 2;
}

var watch = Stopwatch.StartNew();
EngineLog.Written += static line =>
{
    if (line.Kind >= LogKind.Warning) Console.Error.WriteLine(line.Text);
};
GameLayer.Configure();
ComponentKind.Register([.. EngineComponents.All, .. GameComponents.All]);
AssetKind.Register([.. EngineAssets.All, .. GameAssets.All]);

BundleRecipe[] recipes =
[
    .. TablePacker.Recipes(content),
    .. ContentFiles.Texts(content),
    .. ContentFiles.Scripts(content),
    .. ContentFiles.Templates(content),
    .. StoryText.Recipes(content),
    .. ArtRecipes.All(content),
];
FileRecipe[] files = [.. ArtRecipes.Files(content)];
var packer = new Packer(content, package);
// Has to come before the packing, where the same argument would be taken for a folder.
if (older is [Helpers.Argument])
{
    packer.Help([.. files, .. recipes]);
    return 0;
}
List<string> errors = [.. StartFiles.FindFaults(content), .. FightFaults.Find(content)];
var wanted = TablePacker.FindAssets(content).Concat(ContentFiles.FindAssets(content));
var made = 0;
try
{
    made = packer.Run(recipes, files, wanted, errors);
    if (errors.Count == 0) PatchFiles.Copy(content, package);
    // Reads the package that Copy has just completed, so it must come second; if Copy throws, it
    // is skipped.
    if (errors.Count == 0 && older is [var folder]) PatchFiles.WriteOlderPackage(content, package, folder);
}
catch (Exception exception) when (exception is IOException or InvalidDataException)
{
    errors.Add(exception.Message);
}
// A column without cells is a fault of each of its rows.
const int most = 20;
string[] faults = [.. errors.Distinct()];
foreach (var fault in faults.Take(most)) Console.Error.WriteLine(fault);
if (faults.Length > most) Console.Error.WriteLine($"There are {faults.Length - most} further errors.");
if (faults.Length > 0) return 1;
Console.WriteLine($"Packed {made} of {recipes.Length + files.Length} files in {watch.Elapsed.TotalSeconds:F1} s.");
return 0;
