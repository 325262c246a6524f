namespace Lumora.Client.Lobby;

/// <summary>An opponent's statistics, as the table fetched them over the socket.</summary>
public sealed record RobotScoreInfo(long uid, ScoreInfo[] scoreInfo);
