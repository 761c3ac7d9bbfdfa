/*
 * Shows one shared description for whichever watched icon the pointer has rested on for more than
 * 0.3 seconds. Watch gives an icon handlers that note it and the time; OnEveryFrame decides from
 * these whether the description is seen, and fills and places it only at the moment it opens.
 */
using System.Numerics;
using Vorn.Client.UI.Parts;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>What a skill does, while the pointer rests on its icon.</summary>
public sealed class SkillTip : Node
{
    private const double RestSeconds = 0.3;
    private const float LeastTop = 96; // below the entries

    private readonly SkillDesc desc = new();
    private SkillIcon? icon;
    private double restsSince;

    public SkillTip()
    {
        IgnoresPointer = true;
        Add(desc.Hidden());
    }

    public void Watch(SkillIcon icon)
    {
        icon.Pointer.Entered = _ =>
        {
            (this.icon, restsSince) = (icon, Game.Clocks.UnscaledTime);
            // OnEveryFrame refills only a hidden description, so without this the next icon could
            // show the text of the last.
            desc.Active = false;
        };
        icon.Pointer.Left = _ =>
        {
            // Another icon may already have been entered; its claim must not be wiped out.
            if (this.icon == icon)
                this.icon = null;
        };
    }

    protected override void OnEveryFrame()
    {
        var isShown = icon is { IsAlive: true } && !UIManager.HasAnyPopup() && Game.Clocks.UnscaledTime - restsSince > RestSeconds;
        if (isShown && !desc.Active && icon!.GetSkill() is { } skill)
        {
            desc.Refresh(skill);
            var place = icon.ToWorld(new Vector2(0, icon.Height + 12));
            desc.Position = new(Math.Clamp(place.X - 40, 8, Game.SurfaceWidth - desc.Width - 8), MathF.Max(LeastTop, place.Y));
        }

        desc.Active = isShown;
    }
}
