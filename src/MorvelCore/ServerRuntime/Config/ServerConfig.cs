namespace MorvelCore.Config;

/// <summary>What every server reads from its settings file. A server's own settings extend this record.</summary>
public class ServerConfig
{
    public NetworkConfig Network { get; set; } = new();

    public CrashConfig Crash { get; set; } = new();
}

public class NetworkConfig
{
    /// <summary>Accept operations that the listener keeps pending at once.</summary>
    public int AcceptCount { get; set; }

    public int BacklogCount { get; set; }

    public short Port { get; set; }

    public int MaxUser { get; set; }
}

public class CrashConfig
{
    public List<string>? CrashMailReceivers { get; set; }

    /// <summary>The outgoing mail account; without one no crash mail is sent.</summary>
    public MailConfig? Mail { get; set; }
}

/// <summary>The password is no part of the file: it comes from the environment variable CRASH_MAIL_PASSWORD.</summary>
public class MailConfig
{
    public string Host { get; set; } = "";

    public int Port { get; set; } = 587;

    public string AccountName { get; set; } = "";

    public string SenderAddress { get; set; } = "";

    public string SenderName { get; set; } = "";
}

public class DBConfig
{
    public string EndPoint { get; set; } = "";

    public string Database { get; set; } = "";

    public string Id { get; set; } = "";

    public string Password { get; set; } = "";
}

public class DataConfig
{
    public string ServerJsonPath { get; set; } = "";

    public string ClientJsonPath { get; set; } = "";

    public string ServerExportedJsonPath { get; set; } = "";
}

public class VersionConfig
{
    public int BigVersion { get; set; }

    public int MiddleVersion { get; set; }

    public int SmallVersion { get; set; }
}
