namespace Lumora.Tool.Scripts;

/// <summary>Plays a script of the flat table again on the 3D table, and compares a text file that both runs write.</summary>
static class TableComparison
{
    /// <summary>The first difference, or why nothing could be compared; null when the two files are equal.</summary>
    public static string? Fault(string script, string folder, string fileName, string? line)
    {
        var otherFolder = Path.Combine(folder, "3d");
        var (flatFile, otherFile) = (Path.Combine(folder, fileName), Path.Combine(otherFolder, fileName));
        if (!File.Exists(flatFile) || File.ReadAllLines(flatFile) is not [_, ..] flat)
            return $"--compare: the script wrote nothing to \"{fileName}\".";
        string[] slow = line == null ? [] : ["--line", line];
        if (ToolProcess.Run(["drive", script, "--3d", "--out", otherFolder, .. slow]) is (false, _, var faults))
            return $"On the 3D table: {faults}";
        var other = File.ReadAllLines(otherFile);
        for (var i = 0; i < Math.Max(flat.Length, other.Length); i++)
            if (flat.ElementAtOrDefault(i) != other.ElementAtOrDefault(i))
                return $"{fileName}, line {i + 1}, differs.\nflat: {flat.ElementAtOrDefault(i)}\n3D:   {other.ElementAtOrDefault(i)}";
        return null;
    }
}
