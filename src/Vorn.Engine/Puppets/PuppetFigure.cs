namespace Vorn.Engine.Puppets;

/// <summary>One figure in one skin: its joints, and its parts as pixels for the size in which it is seen. Shared by all puppets of that look.</summary>
internal sealed class PuppetFigure(PuppetStore store, string name, string file, PuppetRig rig)
{
    /// <summary>Pixels of the atlas for one on the screen: below this a turned part looks soft, above it nothing is gained.</summary>
    private const float Sharpness = 1.25f;

    /// <summary>Draws in a smaller size until its own atlas is worth loading.</summary>
    private const int Patience = 120;

    private readonly Dictionary<PuppetMotion, PartTrack?[]> tracks = [];
    private volatile PuppetAtlas? atlas;
    private int wantedLevel = int.MinValue;
    private int smallerDraws;

    public string Name { get; } = name;

    public PuppetRig Rig { get; } = rig;

    public bool IsBroken { get; private set; }

    public bool IsReady => atlas is not null || IsBroken;

    public void Sample(PuppetEntry? entry, Span<PartPose> pose)
    {
        if (entry?.Motion is not { } motion)
        {
            pose.Fill(PartPose.Rest);
            return;
        }

        if (!tracks.TryGetValue(motion, out var bound))
            tracks.Add(motion, bound = Rig.Bind(motion));
        var time = entry.MotionTime;
        for (var i = 0; i < pose.Length; i++)
            pose[i] = bound[i]?.At(time) ?? PartPose.Rest;
    }

    /// <summary>The atlas that fits a figure drawn at this scale; while it is loading, the one of another scale or none.</summary>
    public PuppetAtlas? AtlasFor(float scale)
    {
        // Steps of the square root of two: a camera that moves in or out must not need a new atlas in every frame.
        var level = Math.Clamp((int)MathF.Ceiling(2 * MathF.Log2(MathF.Max(scale, 0.01f) * Sharpness)), -8, 4);

        // The figure may be on the screen in two sizes at once: then the larger one decides, or each would load its own in every frame.
        if (level >= wantedLevel)
            smallerDraws = 0;
        else if (++smallerDraws < Patience && !store.Synchronous)
            return atlas;

        if (level != wantedLevel && !IsBroken)
        {
            wantedLevel = level;
            Request(level);
        }

        return atlas;
    }

    private void Request(int level)
    {
        if (store.Synchronous)
            Load(level);
        else
            store.Queue.Add(() => Load(level));
    }

    private void Load(int level)
    {
        try
        {
            var loaded = PuppetAtlas.Load(File.ReadAllBytes(file), Rig, MathF.Pow(2, level / 2f), store.Cache);
            if (level == wantedLevel || atlas is null) // else another size was wanted meanwhile
                atlas = loaded;
        }
        catch (Exception e) // a broken picture makes its reader throw whatever it stumbles over
        {
            IsBroken = true;
            PuppetStore.Report(file, e);
        }
    }
}
