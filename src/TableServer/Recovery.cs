namespace Lumora.TableServer;

/// <summary>Reports that the player database was damaged at start-up and has been moved aside.</summary>
/// <param name="BackupTime">The local time of the restored backup; null when there was none and the database starts empty.</param>
public sealed record Recovery(DateTime? BackupTime);
