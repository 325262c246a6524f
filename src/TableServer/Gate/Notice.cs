namespace Lumora.TableServer.Gate;

/// <summary>A notice in the server list: an announcement shown once, or a maintenance stop.</summary>
public sealed record Notice(string Text, bool Maintenance);
