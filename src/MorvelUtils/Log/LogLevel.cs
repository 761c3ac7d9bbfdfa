/*
 * Lists the levels from least to most severe, Trace being zero.
 */
namespace MorvelUtils.Log;

public enum LogLevel
{
    Trace,
    Info,
    Warn,
    Error,
    Fatal,
}
