/*
 * Lets the player choose among five floors, numbered from the left: 0 and 1 are back and front of
 * one side, 3 and 4 front and back of the other, and 2 is the centre. Show stores the kind of
 * round first, since every translation between a column offset and a floor depends on it, then
 * sets locks, portraits and border. A click marks the floor at once and sends a request;
 * ChangeInitX applies the answer. The centre floor keeps the lock from its own constructor.
 */
using GameContents.Battle;
using Vorn.Client.Network;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>Between two rounds the player picks the column to start on.</summary>
public sealed class ChoiceStartPoint : Node
{
    private const int Title = 10078;
    private const int RedBack = 4;
    private const int RedFront = 3;

    private readonly List<ChoiceFloor> floors = [new("own"), new("own"), new("centre"), new("enemy"), new("enemy")];
    private readonly Ribbon title = new(centre: 584, top: -36);
    /// <summary>
    /// Filled by AddUnit, but portraits appear only when InitializeFloorUnits or ChangeInitX places
    /// them.
    /// </summary>
    private readonly List<UnitData> allyUnits = [];
    private bool isInitialize;
    private bool isPvPRound;

    public ChoiceStartPoint()
    {
        this.At(56, 206, 1168, 256).Hidden();
        Add(Pieces.Window(0, 0, 1168, 256));
        for (var i = 0; i < floors.Count; i++)
        {
            var floor = floors[i];
            Add(floor.At(28 + i * 225, 38));
            // The handler captures the variable declared inside the loop, so each button passes
            // its own floor; capturing i would give all of them its final value.
            floor.Button.Clicked += () => OnButtonClick(floor);
        }

        Add(title);
        title.Title.Text = StringsHelper.GetMessage(Title);
        floors[0].SetBackFloor();
        floors[1].SetFrontFloor();
        floors[2].SetCenterFloor();
        floors[3].SetFrontFloor();
        floors[4].SetBackFloor();
    }

    private static GameManager? CurrentGame => BattleManager.Instance.GameManager;

    private static string PlayerNickname => BattleManager.Instance.Battle?.GetPlayingUnit()?.Nickname ?? "";

    /// <summary>Only then the red side has its own floors.</summary>
    private bool IsMirrored(string nickname) => isPvPRound && CurrentGame?.IsBlueTeamPlayer(nickname) == false;

    /// <summary>A teammate whose choice is to be seen.</summary>
    public void AddUnit(UnitData unitData) => allyUnits.Add(unitData);

    /// <param name="isPvpRound">Whether the players fight each other in the round to come.</param>
    public void Show(bool isPvpRound)
    {
        // Must precede the calls below, as IsMirrored reads it for the locks, the allies and the
        // border alike.
        isPvPRound = isPvpRound;
        var isRed = IsMirrored(PlayerNickname);
        floors[0].SetLock(isRed);
        floors[1].SetLock(isRed);
        floors[RedFront].SetLock(!isRed);
        floors[RedBack].SetLock(!isRed);
        InitializeFloorUnits();
        floors[GetPlayerInitialXOffset(PlayerNickname)].SetBorder(true);
        isInitialize = true;
        Active = true;
        Game.Pointer.Introduce(this, isUnasked: true);
    }

    /// <summary>
    /// True from the first Show on; nothing here sets it back, so it does not tell whether the
    /// window is open.
    /// </summary>
    public bool IsInitialize() => isInitialize;

    /// <summary>The floor of a player's start column.</summary>
    public int GetPlayerInitialXOffset(string nickname) => FloorOf(CurrentGame?.GetPlayer(nickname)?.InitialXOffset ?? 0, IsMirrored(nickname));

    public void InitializeFloorUnits()
    {
        foreach (var unitData in allyUnits)
            PlaceAlly(unitData, GetPlayerInitialXOffset(unitData.Unit.Nickname));
    }

    public void OnButtonClick(ChoiceFloor choiceFloor)
    {
        if (choiceFloor.IsLock())
            return;

        SoundManager.PlayClickLevel2();
        foreach (var floor in floors)
        {
            if (floor != choiceFloor)
                floor.SetBorder(false);
        }

        var chosen = floors.IndexOf(choiceFloor);
        // A click on the floor already held sends nothing and only renews the border.
        if (chosen != GetPlayerInitialXOffset(PlayerNickname))
        {
            if (CurrentGame?.GetNetworkType() == NetworkType.Network)
                NetworkClientModule.Instance.SendChangeInitialX();
            else
                BattleManager.Instance.InsertUiEvents(new ChangedInitiaiXEvent { Nickname = PlayerNickname, InitialXOffset = OffsetOf(chosen) });
        }

        choiceFloor.SetBorder(true);
    }

    /// <summary>A change that has been accepted.</summary>
    /// <param name="changedX">0 for the back column, 1 for the front one, on either side.</param>
    public void ChangeInitX(string nickname, int changedX)
    {
        // The player's own side decides the mirroring, for a teammate's change too: offset 0
        // becomes floor 4 when mirrored and floor 0 otherwise. A nickname that is neither the
        // player's nor in allyUnits changes nothing.
        var chosen = FloorOf(changedX, IsMirrored(PlayerNickname));
        if (nickname == PlayerNickname)
        {
            CurrentGame?.ChangeAndGetXOffset(nickname);
            foreach (var floor in floors)
                floor.SetBorder(false);
            floors[chosen].SetBorder(true);
        }
        else if (allyUnits.Find(unitData => unitData.Unit.Nickname == nickname) is { } ally)
        {
            PlaceAlly(ally, chosen);
        }
    }

    private void PlaceAlly(UnitData ally, int chosen)
    {
        // Nobody records the ally's former floor, so it is taken off all of them; this also keeps
        // a repeated Show from doubling portraits.
        foreach (var floor in floors)
            floor.RemoveUnit(ally.Unit.Nickname);
        floors[chosen].AddUnit(ally.GetCharacterPortrait(), ally.Unit.Nickname);
    }

    /// <summary>
    /// Only offsets 0 and 1 are mirrored. Others are clamped to the five floors: 2 stays 2, 7
    /// becomes 4 and -1 becomes 0.
    /// </summary>
    private static int FloorOf(int offset, bool isMirrored) => (isMirrored, offset) switch
    {
        (true, 0) => RedBack,
        (true, 1) => RedFront,
        _ => Math.Clamp(offset, 0, RedBack),
    };

    /// <summary>
    /// Needs no mirroring flag: floors 3 and 4 are unlocked only for a mirrored player, and
    /// OnButtonClick turns locked floors away before it gets here.
    /// </summary>
    private static int OffsetOf(int floor) => floor switch
    {
        RedBack => 0,
        RedFront => 1,
        _ => floor,
    };
}
