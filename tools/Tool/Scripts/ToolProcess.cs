using System.Diagnostics;

namespace Lumora.Tool.Scripts;

/// <summary>Runs one of the tools in a process of its own and waits for it.</summary>
static class ToolProcess
{
    /// <summary>Only a tool that is stuck takes so long, however busy the machine is.</summary>
    static readonly TimeSpan timeLimit = TimeSpan.FromMinutes(30);

    public static (bool Passed, string Steps, string Faults) Run(params string[] arguments)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true, RedirectStandardError = true };
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet")
            start.ArgumentList.Add(typeof(ToolProcess).Assembly.Location);
        foreach (var argument in arguments)
            start.ArgumentList.Add(argument);

        using var process = Process.Start(start)!;
        var (steps, faults) = (process.StandardOutput.ReadToEndAsync(), process.StandardError.ReadToEndAsync());
        if (process.WaitForExit(timeLimit))
            return (process.ExitCode == 0, steps.Result, faults.Result);
        process.Kill(entireProcessTree: true);
        return (false, steps.Result, $"It did not end within {timeLimit.TotalMinutes} minutes.\n{faults.Result}");
    }
}
