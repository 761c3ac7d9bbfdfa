using ClientDataContainer;
using GameContents.StoredDecks;
using Protocol.GameWebAndClient;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>The heroes of a stored deck side by side, each with its combat power.</summary>
public sealed class ClanWarLobbyUIItem : Node
{
    private const float NarrowStep = 50;

    /// <summary>Between two numbers.</summary>
    private const float Gap = 5;

    private readonly ClanWarLobbyDeckUIItem[] deckItems;

    /// <param name="step">From one hero to the next.</param>
    /// <param name="size">Of a face.</param>
    /// <param name="isOnPaper">The row is light, and the numbers dark.</param>
    public ClanWarLobbyUIItem(float step, float size, bool isOnPaper = false, int heroes = StoredDeck.Heroes)
    {
        var style = (isOnPaper ? Texts.Ink : Texts.Outlined).Sized(18).Centred;
        if (step < NarrowStep)
            style = style with { Size = 16, SmallestSize = 16, Narrowest = 0.64f }; // five digits and a comma
        deckItems = [.. Enumerable.Range(0, heroes).Select(i => new ClanWarLobbyDeckUIItem(size, step, style).At(i * step, 0))];
        Size = new(step * heroes, size + 24);
        Add([.. deckItems]);
    }

    /// <summary>Places without a hero stay empty.</summary>
    public void SetDeck(int accountLevel, IReadOnlyList<AutoSettingCharacterData> deck) =>
        SetDeck([.. deck.Take(deckItems.Length).Select(hero => (hero.TemplateId, SkinControl.GetEquippedSkin(hero.Skins), StoredDeck.GetCombatPower(accountLevel, hero)))]);

    public void SetDeck(IReadOnlyList<(int Hero, int Skin, int CombatPower)> deck)
    {
        for (var i = 0; i < deckItems.Length; i++)
        {
            deckItems[i].Active = i < deck.Count;
            if (i < deck.Count)
                deckItems[i].Setup(TemplateContainer<CharactersTemplate>.Find(deck[i].Hero), deck[i].Skin, deck[i].CombatPower);
        }
    }

    private sealed class ClanWarLobbyDeckUIItem : Node
    {
        private readonly Portrait portrait;
        private readonly Label combatPower;

        public ClanWarLobbyDeckUIItem(float size, float step, TextStyle style)
        {
            portrait = new Portrait(size);
            combatPower = new Label(style).At((size - step + Gap) / 2, size - 3, step - Gap, 26);
            Add([portrait, combatPower]);
        }

        public void Setup(CharactersTemplate hero, int skin, int power)
        {
            portrait.Show(hero, skin);
            combatPower.Text = MainControl.ParseProperty(power);
        }
    }
}
