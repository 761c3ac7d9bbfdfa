/*
 * Keeps settings as text in a dictionary that is read once, in the constructor, and answers
 * lookups from memory. Numbers go through SetString and GetString in invariant culture, so the
 * file means the same under any system language. A real change makes Save write the whole
 * dictionary again, through a second file that then takes the place of the first.
 */
using System.Globalization;
using System.Text.Json;
using MorvelUtils.Framework;
using MorvelUtils.Log;

namespace Vorn.Engine.Platform;

/// <summary>What the player chose, by key. Kept in one small file, written at once.</summary>
public sealed class Preferences
{
    private readonly string? file;
    private readonly Dictionary<string, string> values;
    private readonly LastingTrouble trouble = new();

    /// <param name="file">Null keeps everything in memory, for tests.</param>
    public Preferences(string? file)
    {
        this.file = file;
        // First the file, then the copy that the last save set aside, then empty.
        values = file is null ? [] : Read(file) ?? Read(PreviousOf(file)) ?? [];
    }

    public bool HasKey(string key) => values.ContainsKey(key);

    public string GetString(string key, string otherwise = "") => values.GetValueOrDefault(key, otherwise);

    /// <summary>
    /// Text that is no whole number gives otherwise: after SetFloat with 1.5, GetInt doesn't give
    /// 1.
    /// </summary>
    public int GetInt(string key, int otherwise = 0) => int.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public float GetFloat(string key, float otherwise = 0) =>
        float.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public void SetString(string key, string value)
    {
        // An unchanged value costs no write to the disk.
        if (values.GetValueOrDefault(key) == value)
            return;

        values[key] = value;
        Save();
    }

    public void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public void DeleteKey(string key)
    {
        if (values.Remove(key))
            Save();
    }

    private static string PreviousOf(string file) => file + ".previous";

    /// <summary>Null when there is nothing, or it is damaged: then those before the last change hold.</summary>
    private static Dictionary<string, string>? Read(string file)
    {
        try
        {
            return File.Exists(file) ? JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file)) : null;
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"Preferences in {file} cannot be read: {error.Message}");
            return null;
        }
    }

    private void Save()
    {
        if (file is null)
            return;

        try
        {
            PrivateFolder.Create(Path.GetDirectoryName(file)!);
            var written = file + ".new";
            // Written in full beside the real file first, so a failure here leaves the real one
            // untouched.
            File.WriteAllText(written, JsonSerializer.Serialize(values));
            if (File.Exists(file)) // a crash leaves the old or the new file, never half of one
                File.Replace(written, file, PreviousOf(file));
            else
                File.Move(written, file, overwrite: true);
            trouble.End();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The change still holds in memory, and the next one tries to write everything again.
            trouble.Tell($"Preferences cannot be kept in {file}: {error.Message}");
        }
    }
}
