using Vorn.Engine.Puppets;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>A skill as long as its user moves for it: whom it is aimed at, how the user turns and goes there, and what he lets go.</summary>
internal sealed class SkillAim
{
    /// <summary>Left between the two, in steps of the field, so that one sees the blow.</summary>
    private const float WeaponLength = 0.12f;

    /// <summary>In front of everybody: the one who strikes must be seen.</summary>
    private const int LeapingOrder = 4;

    /// <summary>Behind everybody: a giant is seen all the same, and so are those whom it strikes.</summary>
    private const int LeapingGiantOrder = 0;

    private readonly UnitHandler user;
    private readonly FieldSpace space;
    private readonly PuppetMotion motion;
    private readonly int slot;
    private readonly UnitHandler? target;
    private readonly BlowLeap? leap;

    /// <param name="slot">Of the skill, from 1.</param>
    public SkillAim(UnitHandler user, FieldSpace space, PuppetMotion motion, int slot)
    {
        (this.user, this.space, this.motion, this.slot) = (user, space, motion, slot);
        target = FindTargets(areFriends: false).MinBy(enemy => MathF.Abs(enemy.BodyPlace.X - user.Place.X));
        if (target is null)
            return;

        Face(target);
        if (user.Parts.NeedsTouch(slot) && motion.Hits is [var hit, ..])
            leap = LeapAt(target, hit);
    }

    private PuppetTrack Track => user.Parts.Figure.Puppet.Track;

    public bool IsBlowAt(UnitHandler unit) => leap is not null && target == unit;

    /// <summary>Each frame.</summary>
    /// <returns>Whether the user still moves for it.</returns>
    public bool Follow()
    {
        if (Track.Current?.Motion != motion)
        {
            user.Parts.Figure.SortingOrder = user.GetLayerOrder();
            return false;
        }

        if (leap is not null)
        {
            leap.Follow();
            Face(target!);
        }

        return true;
    }

    /// <summary>What the skill sends goes to its enemy. A skill that is for friends sends it to each of them.</summary>
    public void LetGo()
    {
        var effects = user.Parts.EffectHandler;
        effects.ShowSelf(slot, user.GetLayerOrder());
        if (target is not null)
        {
            effects.Send(slot, target);
            return;
        }

        foreach (var friend in FindTargets(areFriends: true))
            effects.Send(slot, friend);
    }

    private BlowLeap LeapAt(UnitHandler enemy, float hit)
    {
        var reach = (user.Parts.Width + enemy.Parts.Width) / UnitViewFactory.ViewUnits / 2 + WeaponLength + UnitViewFactory.OwnStride(motion.Name);
        var blow = new BlowLeap(user, enemy, reach);
        blow.Start([.. space.Units.Where(other => other != enemy && other.IsFriendOf(enemy))], space.Camera, hit, motion.Length);
        user.Parts.Figure.SortingOrder = user.IsGiant ? LeapingGiantOrder : LeapingOrder;
        return blow;
    }

    private IEnumerable<UnitHandler> FindTargets(bool areFriends) =>
        space.Units.Where(other => other.Parts.TargetMark.Active && other.IsFriendOf(user) == areFriends);

    private void Face(UnitHandler other)
    {
        var way = other.BodyPlace.X - user.BodyPlace.X;
        if (MathF.Abs(way) > 0.1f)
            user.LookBack(way > 0 == user.IsMirrored);
    }
}
