/*
 * Publishes the game for each system in turn and zips the folder. The first failure ends the run
 * with 1, so later systems are not built.
 */
using System.Diagnostics;
using System.IO.Compression;
using KZ.Publish;

(string Name, string Runtime)[] systems =
    [("zoo-windows", "win-x64"), ("zoo-macos", "osx-arm64"), ("zoo-macos-intel", "osx-x64"), ("zoo-linux", "linux-x64")];

if (!File.Exists("app/App.csproj"))
{
    Console.Error.WriteLine("Run this in the repository's root. It makes a folder and a zip file below out/ for each system.");
    return 2;
}
Directory.CreateDirectory("out");
foreach (var (name, runtime) in systems)
{
    var (folder, zip) = ($"out/{name}", $"out/{name}.zip");
    // Files of an earlier build would otherwise end up in the zip, and CreateFromDirectory throws
    // when the zip already exists.
    if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    File.Delete(zip);
    using var publish = Process.Start("dotnet", ["publish", "app", "-r", runtime, "-o", folder, "--nologo", "-v", "quiet"]);
    publish.WaitForExit();
    if (publish.ExitCode != 0) return 1;
    // This comes before zipping, so a Windows build that lacks a library gets no zip.
    if (runtime == "win-x64" && !WindowsLibraries.Check(folder)) return 1;
    ZipFile.CreateFromDirectory(folder, zip, CompressionLevel.Optimal, includeBaseDirectory: true);
    Console.WriteLine($"{zip}, {new FileInfo(zip).Length >> 20} MB");
}
return 0;
