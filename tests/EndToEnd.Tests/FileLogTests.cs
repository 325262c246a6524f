/*
 * Runs the log against a real temporary folder, once with more text than it may keep and once with
 * a folder that does not exist at first. xUnit makes a new instance for each test, so neither sees
 * the other's files.
 */
using Lumora.Desktop.Machine;
using Lumora.Engine;

namespace Lumora.EndToEnd.Tests;

public sealed class FileLogTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lumora-log").FullName;
    readonly string path;

    public FileLogTests() => path = Path.Combine(folder, "log.txt");

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void A_long_log_keeps_its_newest_lines_and_a_limited_size()
    {
        File.WriteAllText(path, "the run before");
        using (var log = new FileLog(folder))
            for (var i = 1; i <= 20_000; i++)
                log.Write(LogLevel.Info, $"{i} {new string('x', 1000)}");
        // About 20 MB were written, but both files together may hold 9 MB at most.
        var before = Path.Combine(folder, "log-before.txt");
        Assert.InRange(new FileInfo(path).Length + new FileInfo(before).Length, 4_000_000, 9_000_000);
        // Each line must start with its number: a leftover "the run before" would fail to parse.
        var lines = File.ReadLines(before).Concat(File.ReadLines(path)).Select(line => int.Parse(line.Split(' ')[0])).ToList();
        // Consecutive numbers show that no line was lost between the two files.
        Assert.Equal(Enumerable.Range(lines[0], lines.Count), lines);
        Assert.Equal(20_000, lines[^1]);
    }

    [Fact]
    public void The_log_goes_on_when_the_disk_takes_it_again()
    {
        var away = Path.Combine(folder, "away");
        using var log = new FileLog(away);
        log.Write(LogLevel.Info, "lost");
        Directory.CreateDirectory(away);
        log.Write(LogLevel.Info, "kept");
        Assert.Equal("kept", File.ReadAllText(Path.Combine(away, "log.txt")).Trim());
    }
}
