namespace MorvelUtils.Log;

/// <summary>Where log lines go. Called from any thread, several at a time.</summary>
public interface ILogSink
{
    void Write(LogLevel level, string line);

    /// <summary>Returns when every line written so far is out of the process.</summary>
    void Flush();
}
