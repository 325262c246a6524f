using System.Threading.RateLimiting;

namespace Lumora.TableServer;

/// <summary>
/// The server's log. It never holds secrets or request URLs, which contain secrets. Anybody who reaches the server can cause lines, so
/// each kind is limited to so many a minute.
/// </summary>
sealed class ServerLog(Action<string>? write)
{
    readonly Limit notes = new(1000),
        errors = new(500);

    public void Note(string text) => Write(notes, text);

    public void Error(string text, Exception? fault = null) =>
        Write(errors, ServerOptions.ErrorPrefix + text + (fault is null ? "" : Environment.NewLine + fault));

    void Write(Limit limit, string line)
    {
        if (write is null || !limit.Allows(out var leftOut))
            return;
        if (leftOut > 0)
            write($"{leftOut} lines were left out.");
        write(line);
    }

    sealed class Limit(int perMinute)
    {
        readonly TokenBucketRateLimiter lines = new(
            new()
            {
                TokenLimit = perMinute,
                TokensPerPeriod = perMinute,
                ReplenishmentPeriod = TimeSpan.FromMinutes(1),
                AutoReplenishment = false,
            }
        );
        int refused;

        /// <param name="leftOut">How many lines were refused since the last one.</param>
        public bool Allows(out int leftOut)
        {
            lines.TryReplenish();
            var allowed = lines.AttemptAcquire().IsAcquired;
            leftOut = allowed ? Interlocked.Exchange(ref refused, 0) : 0;
            if (!allowed)
                Interlocked.Increment(ref refused);
            return allowed;
        }
    }
}
