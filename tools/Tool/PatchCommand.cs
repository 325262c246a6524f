/*
 * Creates the key pair that signs code patches, and turns a single C# source file into a signed
 * patch for one particular build of the game. Run reads the next word and hands over to MakeKey or
 * Make. Make depends on its order: BuildIn reads the build's identity from the compiled client,
 * Compile stamps that identity into the patch and builds it against the same program's DLLs, Check
 * lets the loader judge the result, and only then is it signed and written. Mistakes in the
 * command line, the source or the patch surface as ArgumentException, whose message the tool
 * prints before it exits with 1.
 */
using System.Diagnostics;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using System.Security;
using System.Security.Cryptography;
using Lumora.Client.Framework;

namespace Lumora.Tool;

/// <summary>Makes a key pair for code patches, and compiles and signs a patch.</summary>
static class PatchCommand
{
    public static int Run(Options options) =>
        options.Word("key or make") switch
        {
            "key" => MakeKey(options),
            "make" => Make(options),
            var word => throw new ArgumentException($"./tool patch knows key and make, not \"{word}\"."),
        };

    static int MakeKey(Options options)
    {
        var file = Path.GetFullPath(options.Word("the file for the private key"));
        // Comes before any file is touched, so a surplus word or a mistyped option stops the
        // command before a key exists.
        options.End();
        // Full paths resolve any "..", and the separator at the end keeps a neighbour such as
        // /work/game-keys from counting as inside /work/game.
        if (file.StartsWith(Path.GetFullPath(Path.Combine(Game.Assets, "..")) + Path.DirectorySeparatorChar, StringComparison.Ordinal))
            throw new ArgumentException("Keep the private key outside the repository.");
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        // CreateNew fails when the file exists, so a key already in use cannot be overwritten by a
        // second run.
        var access = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        // The mode applies from the file's creation, so the key is at no moment readable by other
        // users. Setting it on Windows would throw.
        if (!OperatingSystem.IsWindows())
            access.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var writer = new StreamWriter(file, access))
            writer.Write(key.ExportPkcs8PrivateKeyPem());
        // Prints the public half as a line for the client's settings; nameof keeps the name in
        // step with the property.
        Console.WriteLine($"\"{nameof(ClientSettings.PatchPublicKey)}\": \"{PatchFile.PublicKeyOf(key)}\"");
        return 0;
    }

    static int Make(Options options)
    {
        var source = Path.GetFullPath(options.Word("the patch's C# file"));
        var keyFile = options.Text("key") ?? throw new ArgumentException("Say --key FILE, the private key.");
        var output = Path.GetFullPath(
            options.Text("out") ?? throw new ArgumentException("Say --out FILE; its name is the patch's version.")
        );
        var program = Path.GetFullPath(options.Text("for") ?? Path.Combine(Game.Assets, "..", "src", "Desktop", "bin", "play"));
        options.End();
        // The import replaces whatever key Create would supply. Reading the file here lets a wrong
        // path fail before the slow compilation.
        using var key = ECDsa.Create();
        key.ImportFromPem(File.ReadAllText(keyFile));
        var build = BuildIn(program);
        var assembly = Compile(source, program, build);
        // A patch that the loader refuses stops here, so no signed file is left behind.
        Check(assembly);
        Directory.CreateDirectory(Path.GetDirectoryName(output)!);
        File.WriteAllBytes(output, PatchFile.Sign(assembly, key));
        Console.WriteLine($"{output} is a patch for the build {build}.");
        return 0;
    }

    /// <summary>The players' games would refuse the patch, and say why only in their logs.</summary>
    static void Check(byte[] assembly)
    {
        try
        {
            // Neither of the two exceptions caught below is one that the tool's entry point
            // handles, so without the translation they would end it with a stack trace.
            PatchLoader.Check(assembly);
        }
        catch (Exception e) when (e is InvalidDataException or TypeLoadException)
        {
            throw new ArgumentException($"The patch does not fit: {e.Message}.");
        }
    }

    static string BuildIn(string program)
    {
        var client = Path.Combine(program, "Lumora.Client.dll");
        if (!File.Exists(client))
            throw new ArgumentException($"There is no game in {program}. ./play builds it.");
        // Reads the module's version id, a GUID that the compiler writes into the assembly, from
        // the metadata alone, without loading the game's code into the tool.
        using var image = new PEReader(File.OpenRead(client));
        var metadata = image.GetMetadataReader();
        return PatchLoader.BuildOf(metadata.GetGuid(metadata.GetModuleDefinition().Mvid));
    }

    static byte[] Compile(string source, string program, string build)
    {
        var folder = Directory.CreateTempSubdirectory("lumora-patch").FullName;
        try
        {
            // The SDK compiles each .cs file in the project's folder, so this copy and Build.cs
            // need no mention in the project. Other files beside the source are not taken along.
            File.Copy(source, Path.Combine(folder, "Patch.cs"));
            File.WriteAllText(Path.Combine(folder, "Build.cs"), $"[assembly: {typeof(PatchForAttribute).FullName}(\"{build}\")]");
            // The path lands in an XML attribute: a folder named "a&b" must be written "a&amp;b"
            // or the project cannot be parsed.
            File.WriteAllText(Path.Combine(folder, "Patch.csproj"), Project(SecurityElement.Escape(program)));
            var start = new ProcessStartInfo(
                Environment.ProcessPath is { } host && Path.GetFileNameWithoutExtension(host) == "dotnet" ? host : "dotnet",
                ["build", folder, "-c", "Release", "-o", Path.Combine(folder, "out"), "-v", "q", "--nologo", "--disable-build-servers"]
            )
            {
                RedirectStandardOutput = true,
            };
            using var compiler = Process.Start(start)!;
            // Reading to the end must precede WaitForExit: a compiler that fills the pipe would
            // wait for a reader while the tool waited for its exit.
            var messages = compiler.StandardOutput.ReadToEnd();
            compiler.WaitForExit();
            return compiler.ExitCode == 0
                ? File.ReadAllBytes(Path.Combine(folder, "out", "Patch.dll"))
                : throw new ArgumentException($"The patch does not compile:\n{messages}");
        }
        finally
        {
            // Runs after a failed build too; the bytes of a good one are already in memory by
            // then.
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Expects a path already escaped for XML. Private="false" keeps the game's DLLs from being
    /// copied beside the patch, which only compiles against them.
    /// </summary>
    static string Project(string program) =>
        $"""
            <Project Sdk="Microsoft.NET.Sdk">
              <PropertyGroup>
                <TargetFramework>net10.0</TargetFramework>
                <ImplicitUsings>enable</ImplicitUsings>
                <Nullable>enable</Nullable>
                <NuGetAudit>false</NuGetAudit>
              </PropertyGroup>
              <ItemGroup>
                <Reference Include="{program}/Lumora.*.dll;{program}/Google.Protobuf.dll;{program}/SkiaSharp.dll" Private="false" />
              </ItemGroup>
            </Project>
            """;
}
