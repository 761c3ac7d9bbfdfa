using SkiaSharp;

namespace Vorn.Engine.Platform;

/// <summary>Brings a drawn frame to the window.</summary>
internal interface IPresenter : IDisposable
{
    string Name { get; }

    /// <param name="window">Its size in pixels.</param>
    /// <returns>The size to draw in.</returns>
    SKSizeI Resize(SKSizeI window);

    void Present(Action<SKCanvas> draw);
}
