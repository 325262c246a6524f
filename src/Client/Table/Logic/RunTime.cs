namespace Lumora.Client.Table;

/// <summary>Reports how long a push took to show: <c>using var time = new RunTime("OnHu");</c></summary>
readonly struct RunTime(string name) : IDisposable
{
    readonly long start = System.Diagnostics.Stopwatch.GetTimestamp();

    public void Dispose() => Statistic.FuncRunTime(name, (long)System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalMilliseconds, "");
}
