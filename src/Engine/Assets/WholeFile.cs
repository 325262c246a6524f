namespace Lumora.Engine;

/// <summary>Writes a file beside its place and moves it there only when it is complete, so nobody reads a half-written one.</summary>
public static class WholeFile
{
    /// <summary>Makes the folder, too. A write that fails leaves the old file, and nothing that would keep a full disk full.</summary>
    public static void Write(string path, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var fresh = path + ".new";
        try
        {
            File.WriteAllBytes(fresh, content);
            File.Move(fresh, path, overwrite: true);
        }
        finally
        {
            File.Delete(fresh);
        }
    }
}
