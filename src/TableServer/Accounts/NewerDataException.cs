namespace Lumora.TableServer.Accounts;

/// <summary>A newer version of the program has written the players' data, which this one cannot read.</summary>
public sealed class NewerDataException(string message) : IOException(message);
