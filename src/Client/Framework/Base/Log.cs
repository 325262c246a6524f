using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Lumora.Client.Framework;

/// <summary>
/// Every diagnostic line of the game. The phone's build, which a desktop runs too, writes debug lines in test environments and in
/// developer mode only. Write them as <c>Log.Debug($"...")</c>, which builds no text while they are off.
/// </summary>
public static class Log
{
    const string WarnMark = "这是主动打的warning日志:",
        ErrorMark = "这是主动打的错误日志:";

    public static bool IsShowDebug() =>
        GlobalConst.IsDebug
        || GlobalConst.Env != EnvName.Prod
        || App.DeviceManager.GetRunningPlatform() is not (RunningPlatform.Ios or RunningPlatform.Android);

    public static void Debug(string str)
    {
        if (IsShowDebug())
            Sink.Info(Timed(str));
    }

    public static void Debug(ref DebugLine line)
    {
        if (line.Wanted)
            Sink.Info(Timed(line.Take()));
    }

    public static void Debug(string tag, string str)
    {
        if (IsShowDebug())
            Sink.Info($"{tag} | {str}");
    }

    public static void DebugWarning(string str)
    {
        if (IsShowDebug())
            Sink.Warn(Timed(str));
    }

    public static void DebugTimerElapsedTime(string prefix, Stopwatch? sw)
    {
        if (sw != null && IsShowDebug())
            Sink.Warn($"Timer: {prefix} elapsed total time: {sw.ElapsedMilliseconds}ms");
    }

    public static void Trace(string str) => Sink.Info(Timed(str));

    public static void Warn(string str) => Sink.Warn(WarnMark + Timed(str));

    public static void Error(string str) => Sink.Error(ErrorMark + Timed(str));

    static Engine.Log Sink => Stage.Current.Log;

    static string Timed(string str) => $"{str} time:{GameUtils.GetTimestamp()}";

    /// <summary>The text of a debug line, put together only when it will be written.</summary>
    [InterpolatedStringHandler]
    public ref struct DebugLine
    {
        DefaultInterpolatedStringHandler text;

        public DebugLine(int literalLength, int formattedCount, out bool wanted)
        {
            Wanted = wanted = IsShowDebug();
            text = wanted ? new(literalLength, formattedCount) : default;
        }

        internal bool Wanted { get; }

        public void AppendLiteral(string value) => text.AppendLiteral(value);

        public void AppendFormatted<T>(T value) => text.AppendFormatted(value);

        public void AppendFormatted<T>(T value, string? format) => text.AppendFormatted(value, format);

        internal string Take() => text.ToStringAndClear();
    }
}
