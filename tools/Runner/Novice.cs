using System.Numerics;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine;
using Vorn.Engine.Testing;
using Vorn.Engine.Widgets;

namespace Runner;

/// <summary>
/// A new player who knows nothing and does as told: clicks where a finger points, else the one button that calls, else goes on
/// reading. They never look for a button by its name.
/// </summary>
internal static class Novice
{
    /// <summary>Null when there is nothing to do but watch.</summary>
    public static (string What, Vector2 Place)? FindNext(ScreenReader screen)
    {
        if (JinterUIManager.IsLoading())
            return null;

        var nodes = screen.Nodes.Where(static node => node.Alpha > 0).ToList();
        if (nodes.OfType<PopupBattleEnd>().Any())
            return ("end", new(640, 360));
        if (nodes.OfType<SkillCandidateData>().FirstOrDefault() is { } skill)
            return ("skill", Middle(skill));
        if (nodes.OfType<FingerPoint>().FirstOrDefault() is { } inBattle)
            return ("finger", inBattle.Position);
        if (nodes.OfType<TutorialNotice>().LastOrDefault(static notice => !notice.IgnoresPointer) is not null)
            return ("board", new(640, 190));
        if (nodes.OfType<ZandorArenaFigerPoint>().FirstOrDefault() is { } finger)
            return ("finger", finger.Position);

        // The button that calls, on what lies on top.
        var calling = screen.Clickables.OfType<Button>().LastOrDefault(static button => button is { Calls: true, Enabled: true })
            ?? screen.Clickables.OfType<Button>().LastOrDefault(static button => button.Name is "OK" or "ConfirmButton");
        return calling is null ? null : ("gold " + calling.Name + calling.Text, Middle(calling));
    }

    private static Vector2 Middle(Node node) => node.ToWorld(node.Size / 2);
}
