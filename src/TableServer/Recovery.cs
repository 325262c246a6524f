namespace Lumora.TableServer;

/// <summary>The players' data was damaged at the start and has been set aside.</summary>
/// <param name="BackupTime">The local time of the copy that took its place; null when there was none and the data starts empty.</param>
public sealed record Recovery(DateTime? BackupTime);
