using System.Globalization;
using System.Text.Json;
using MorvelUtils.Framework;
using MorvelUtils.Log;

namespace Vorn.Engine.Platform;

/// <summary>What the player chose, by key. Kept in one small file, written at once.</summary>
public sealed class Preferences
{
    private readonly string? file;
    private readonly Dictionary<string, string> values = [];

    /// <param name="file">Null keeps everything in memory, for tests.</param>
    public Preferences(string? file)
    {
        this.file = file;
        if (!File.Exists(file))
            return;

        try
        {
            values = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file)) ?? [];
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"Preferences in {file} cannot be read, the defaults hold: {error.Message}");
        }
    }

    public bool HasKey(string key) => values.ContainsKey(key);

    public string GetString(string key, string otherwise = "") => values.GetValueOrDefault(key, otherwise);

    public int GetInt(string key, int otherwise = 0) => int.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public float GetFloat(string key, float otherwise = 0) =>
        float.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public void SetString(string key, string value)
    {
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

    private void Save()
    {
        if (file is null)
            return;

        try
        {
            PrivateFolder.Create(Path.GetDirectoryName(file)!);
            var written = file + ".new";
            File.WriteAllText(written, JsonSerializer.Serialize(values));
            File.Move(written, file, overwrite: true); // a crash leaves the old or the new file, never half of one
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Preferences cannot be kept in {file}: {error.Message}");
        }
    }
}
