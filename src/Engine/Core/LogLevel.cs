/*
 * Severity that Log's public write methods attach to each line.
 */
namespace Lumora.Engine;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}
