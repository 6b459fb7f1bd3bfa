using System.Diagnostics;
using Engine;
using Engine.Generated;
using GameLoad;
using GameCore.LayerExt;
using Pack.Art;
using Pack.Bundles;
using Pack.Tables;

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

var errors = new List<string>();
BundleRecipe[] recipes =
[
    .. TablePacker.Recipes(content),
    .. ContentFiles.Texts(content),
    .. ContentFiles.Scripts(content),
    .. ContentFiles.Templates(content),
    .. ArtRecipes.All(content),
];
FileRecipe[] files = [.. ArtRecipes.Files(content)];
var made = new Packer(content, package).Run(recipes, files, TablePacker.FindAssets(content), errors);
foreach (var name in new[] { ResURL.VERSION_FILE_NAME, ResURL.GAME_DEFINE_FILE_NAME })
    File.Copy(Path.Combine(content, name), Path.Combine(package, name), overwrite: true);
PatchFiles.Copy(content, package);

foreach (var error in errors) Console.Error.WriteLine(error);
if (errors.Count > 0) return 1;
foreach (var folder in older) PatchFiles.WriteOlderPackage(content, package, folder);
Console.WriteLine($"Packed {made} of {recipes.Length + files.Length} files in {watch.Elapsed.TotalSeconds:F1} s.");
return 0;
