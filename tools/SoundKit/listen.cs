#:project SoundKit.csproj
#:property AssemblyName=listen

// Renders sounds into a folder so that you can listen to them, and prints their loudness, peak and length:
// dotnet run tools/SoundKit/listen.cs -- content OUT [part of a name]
using SoundKit;

if (args.Length < 2)
{
    Console.Error.WriteLine("Arguments: the content folder, the folder for the sounds, and optionally a part of their names");
    return 2;
}
string wanted = args.Length > 2 ? args[2] : "";
List<IRecipe> recipes;
try
{
    Directory.CreateDirectory(args[1]);
    recipes = [.. SoundBuilder.Read(args[0]).Where(recipe => recipe.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase))];
}
catch (Exception error) when (error is RecipeException or IOException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
var rows = recipes.AsParallel().AsOrdered().Select(recipe =>
{
    Signal signal = recipe is Tune tune ? tune.Play() : ((SoundRecipe)recipe).Play();
    File.WriteAllBytes(Path.Combine(args[1], recipe.Name + ".wav"), WaveFile.Write(signal));
    float window = recipe is Tune ? signal.Seconds : SoundRecipe.Window;
    return $"{recipe.Name,-32} {signal.Seconds,7:0.00} s  loudness {Loudness.Measure(signal, window),6:0.0} dB  "
        + $"peak {20 * MathF.Log10(signal.Peak()),6:0.0} dB  {signal.Channels.Length} ch";
});
foreach (string row in rows) Console.WriteLine(row);
if (recipes.Count == 0) Console.WriteLine($"There is no sound with '{wanted}' in its name");
return 0;
