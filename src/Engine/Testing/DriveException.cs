namespace Lumora.Engine.Testing;

/// <summary>A failed script step, with its file and line.</summary>
public sealed class DriveException(string file, int line, string step, string reason) : Exception($"{file}({line}): {step}: {reason}");
