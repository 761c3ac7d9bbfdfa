using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using MorvelUtils.Log;

namespace MorvelCore.ExceptionHelpers;

/// <summary>Writes the memory of the running process into a file, for a debugger.</summary>
public static class MiniDumper
{
    /// <summary>What the dump holds, as the Windows dump writer numbers it.</summary>
    [Flags]
    public enum Typ
    {
        MiniDumpNormal = 0,
        MiniDumpWithDataSegs = 0x1,
        MiniDumpWithFullMemory = 0x2,
        MiniDumpWithHandleData = 0x4,
        MiniDumpFilterMemory = 0x8,
        MiniDumpScanMemory = 0x10,
        MiniDumpWithUnloadedModules = 0x20,
        MiniDumpWithIndirectlyReferencedMemory = 0x40,
        MiniDumpFilterModulePaths = 0x80,
        MiniDumpWithProcessThreadData = 0x100,
        MiniDumpWithPrivateReadWriteMemory = 0x200,
        MiniDumpWithoutOptionalData = 0x400,
        MiniDumpWithFullMemoryInfo = 0x800,
        MiniDumpWithThreadInfo = 0x1000,
        MiniDumpWithCodeSegs = 0x2000,
        MiniDumpWithoutAuxiliaryState = 0x4000,
        MiniDumpWithFullAuxiliaryState = 0x8000,
        MiniDumpWithPrivateWriteCopyMemory = 0x10000,
        MiniDumpIgnoreInaccessibleMemory = 0x20000,
        MiniDumpValidTypeFlags = 0x3FFFF,
    }

    public static bool Write(string fileName) => Write(fileName, Typ.MiniDumpWithFullMemory);

    /// <summary>An existing file is replaced. False when the system would not write the dump.</summary>
    public static bool Write(string fileName, Typ dumpTyp) => OperatingSystem.IsWindows()
        ? WriteOnWindows(fileName, dumpTyp)
        : WriteWithRuntimeTool(fileName, dumpTyp);

    private static bool WriteOnWindows(string fileName, Typ dumpTyp)
    {
        using var file = new FileStream(fileName, FileMode.Create, FileAccess.Write, FileShare.None);
        var information = new NativeMethods.MiniDumpExceptionInformation
        {
            ThreadId = NativeMethods.GetCurrentThreadId(),
            ExceptionPointers = Marshal.GetExceptionPointers(),
            ClientPointers = false,
        };
        return NativeMethods.MiniDumpWriteDump(
            NativeMethods.GetCurrentProcess(), NativeMethods.GetCurrentProcessId(), file.SafeFileHandle,
            (uint)dumpTyp, ref information, IntPtr.Zero, IntPtr.Zero);
    }

    private static bool WriteWithRuntimeTool(string fileName, Typ dumpTyp)
    {
        var tool = Path.Combine(RuntimeEnvironment.GetRuntimeDirectory(), "createdump");
        if (!File.Exists(tool))
        {
            Log.Warn("no dump: the runtime's dump tool is not installed");
            return false;
        }

        if (OperatingSystem.IsLinux())
            NativeMethods.AllowTracingByAnyProcess();
        using var process = Process.Start(new ProcessStartInfo(tool)
        {
            ArgumentList =
            {
                dumpTyp.HasFlag(Typ.MiniDumpWithFullMemory) ? "--full" : "--normal",
                "--name",
                fileName.Replace("%", "%%"), // the tool fills in process data after a percent sign
                Environment.ProcessId.ToString(CultureInfo.InvariantCulture),
            },
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        process.OutputDataReceived += static (_, _) => { };
        process.BeginOutputReadLine();
        var faults = process.StandardError.ReadToEnd();
        process.WaitForExit();
        if (process.ExitCode != 0)
            Log.Warn("no dump: " + faults.Trim());
        return process.ExitCode == 0;
    }

    private static class NativeMethods
    {
        private const int SetTracer = 0x59616d61;

        [StructLayout(LayoutKind.Sequential, Pack = 4)]
        public struct MiniDumpExceptionInformation
        {
            public uint ThreadId;
            public IntPtr ExceptionPointers;
            [MarshalAs(UnmanagedType.Bool)]
            public bool ClientPointers;
        }

        [DllImport("kernel32.dll")]
        public static extern uint GetCurrentThreadId();

        [DllImport("kernel32.dll")]
        public static extern IntPtr GetCurrentProcess();

        [DllImport("kernel32.dll")]
        public static extern uint GetCurrentProcessId();

        [DllImport("dbghelp.dll")]
        [return: MarshalAs(UnmanagedType.Bool)]
        public static extern bool MiniDumpWriteDump(
            IntPtr process, uint processId, SafeHandle file, uint dumpType,
            ref MiniDumpExceptionInformation exceptionParam, IntPtr userStreamParam, IntPtr callbackParam);

        /// <summary>Many systems let a process read only its own children, and the dump tool is one of ours.</summary>
        public static void AllowTracingByAnyProcess() => _ = Prctl(SetTracer, -1, 0, 0, 0);

        [DllImport("libc", EntryPoint = "prctl")]
        private static extern int Prctl(int option, nint arg2, nint arg3, nint arg4, nint arg5);
    }
}
