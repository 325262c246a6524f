namespace Lumora.Client.Lobby;

/// <summary>An opponent's figures, as the table fetched them over the socket.</summary>
public sealed record RobotScoreInfo(long uid, ScoreInfo[] scoreInfo);
