/*
 * Holds two alternatives and gives back the one that IsAuto selects at each call.
 */
namespace GameContents.Battle.Controller;

public sealed class Switcher<T>(T auto, T manual, bool isAuto)
{
    public T Auto { get; set; } = auto;

    public T Manual { get; set; } = manual;

    public bool IsAuto { get; set; } = isAuto;

    public T Get() => IsAuto ? Auto : Manual;
}
