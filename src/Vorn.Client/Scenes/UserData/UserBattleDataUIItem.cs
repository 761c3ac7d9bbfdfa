/*
 * Draws one battle as a row with the blue team on the left, the red team on the right and an
 * outcome sign at either end. Setup works out which side won from the player's own result, then
 * Fill builds a tile for each player of a team. The right side is mirrored so that both teams face
 * the middle.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>One battle: blue on the left, red on the right, the winners on gold.</summary>
public sealed class UserBattleDataUIItem : Node
{
    private const float TilesWidth = 490;

    private readonly Outcome resultA = new Outcome().At(16, 18);
    private readonly Outcome resultB = new Outcome().At(1092, 18);
    private readonly Node teamATrans = new Node().At(98, 8, TilesWidth, 72);
    private readonly Node teamBTrans = new Node().At(602, 8, TilesWidth, 72);

    public UserBattleDataUIItem()
    {
        this.Sized(1184, 96);
        Add([new Picture("ui", "row").Stretched(0, 0, 0, 4), resultA, resultB, teamATrans, teamBTrans]);
    }

    public void Setup(BattleModel battle, bool isWin)
    {
        var name = UserInfo.Instance.LocalUserData.NickName;
        // The player's side is found by nickname; if no blue player bears it, the player counts as
        // red.
        var isBlue = battle.BlueTeamPlayers.Exists(player => player.Nickname == name);
        // Equality covers all four cases: a win on blue or a loss on red means blue won. For
        // example, isWin false and isBlue false give true.
        var blueWon = isWin == isBlue;
        resultA.Show(blueWon);
        resultB.Show(!blueWon);
        Fill(teamATrans, battle.BlueTeamPlayers, blueWon, isMirrored: false);
        Fill(teamBTrans, battle.RedTeamPlayers, !blueWon, isMirrored: true);
    }

    /// <summary>More than three stand closer together.</summary>
    private static void Fill(Node team, List<PlayerModel> players, bool hasWon, bool isMirrored)
    {
        // A repeated Setup must not pile new tiles on old ones. The loop walks a copy, as
        // destroying a child can change the list it came from.
        foreach (var old in team.Children.ToArray())
            old.Destroy();
        // Up to three players get 490 / 3, about 163 each; five get 98. Dividing by at least 3
        // also keeps an empty team from dividing by zero.
        var step = TilesWidth / Math.Max(3, players.Count);
        for (var i = 0; i < players.Count; i++)
        {
            var hero = TemplateContainer<CharactersTemplate>.Find(players[i].CharacterData.TemplateId);
            if (hero.IsInvalid())
            {
                Log.Trace($"[UserDataControl] SetUserBattleData() character id : {players[i].CharacterData.TemplateId}");
                // A hero without a valid template ends this team's tiles: players before it stay,
                // those after it are not drawn.
                break;
            }

            // The tile is 6 narrower than its step, which leaves the gap to the next one.
            team.Add(new UserBattleData(hero, players[i].Nickname, step - 6, hasWon, isMirrored).At(i * step, 0));
        }
    }

    /// <summary>
    /// Both pictures lie on the same spot and Show leaves exactly one of them active.
    /// </summary>
    private sealed class Outcome : Node
    {
        private readonly Picture won = new Picture("ui", "outcome-won").Stretched();
        private readonly Picture lost = new Picture("ui", "outcome-lost").Stretched();
        private readonly Label text = new Label(Texts.Outlined.Centred).Stretched(6, 0, 6, 4);

        public Outcome()
        {
            this.Sized(76, 50);
            Add([won, lost, text]);
        }

        public void Show(bool hasWon)
        {
            won.Active = hasWon;
            lost.Active = !hasWon;
            text.Text = StringsHelper.GetMessage(hasWon ? StringsHelper.Message.BattleWon : StringsHelper.Message.BattleLost);
        }
    }
}

/// <summary>A player of that battle, with the hero who fought.</summary>
public sealed class UserBattleData : Node
{
    private const float PortraitSize = 50;

    public UserBattleData(CharactersTemplate hero, string name, float width, bool hasWon, bool isMirrored)
    {
        this.Sized(width, 72);
        Add(new Picture("ui", hasWon ? "player-tile-won" : "player-tile-lost").Stretched());
        // The portrait keeps 6 from the outer edge, left or right. In a mirrored tile 98 wide it
        // starts at 98 - 50 - 6 = 42.
        var portrait = new Picture(AtlasControl.GetCharacterFacePortrait(hero)).At(isMirrored ? width - PortraitSize - 6 : 6, 9, PortraitSize, PortraitSize);
        // A negative horizontal scale flips the picture, so heroes of the red team look the other
        // way.
        portrait.Scale = new(isMirrored ? -1 : 1, 1);
        Add(portrait);
        var style = Texts.Caption.Coloured(hasWon ? Colours.Cream : Colours.Lilac).Plain with { SmallestSize = 15, Narrowest = 0.7f }; // eight letters, in any script
        // The name takes what the portrait leaves, width - 68: a tile of 157 leaves 89. Mirrored
        // names are set to the right, next to the portrait.
        Add(new Label(isMirrored ? style.Right : style, name).At(isMirrored ? 7 : PortraitSize + 11, 8, width - PortraitSize - 18, 52));
    }
}
