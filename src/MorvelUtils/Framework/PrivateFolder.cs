using System.Runtime.Versioning;
using System.Security.AccessControl;
using System.Security.Principal;

namespace MorvelUtils.Framework;

/// <summary>A folder that other users of the computer can't look into.</summary>
public static class PrivateFolder
{
    /// <summary>One that is there already stays as its owner made it.</summary>
    public static void Create(string path)
    {
        if (!OperatingSystem.IsWindows())
            Directory.CreateDirectory(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        else if (!Directory.Exists(path))
            CreateOnWindows(path);
    }

    /// <summary>Outside the user's own folders everybody could read it. The system and its administrators keep the rights that they have everywhere.</summary>
    [SupportedOSPlatform("windows")]
    private static void CreateOnWindows(string path)
    {
        using var user = WindowsIdentity.GetCurrent();
        var rights = new DirectorySecurity();
        rights.SetSecurityDescriptorSddlForm($"D:P(A;OICI;FA;;;{user.User})(A;OICI;FA;;;SY)(A;OICI;FA;;;BA)");
        new DirectoryInfo(path).Create(rights);
    }
}
