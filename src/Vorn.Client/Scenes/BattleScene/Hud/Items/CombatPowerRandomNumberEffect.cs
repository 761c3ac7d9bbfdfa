using System.Globalization;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>
/// Digits that change one after the other, for a value that chance will decide. Each place has all its digits ready and shows
/// one of them, as writing new texts thirty times a second would cost too much.
/// </summary>
public sealed class CombatPowerRandomNumberEffect : Node
{
    private const int MostDigits = 5;
    private const int DigitKinds = 9;
    private const float ChangeDelay = 0.03f;

    private readonly TextStyle style;
    private readonly Label plus;
    private readonly List<Label[]> textGroups = [];
    private readonly int[] shown = new int[MostDigits];
    private int count;
    private int current;
    private float wait;

    public CombatPowerRandomNumberEffect(TextStyle style)
    {
        this.style = style.Centred;
        plus = new Label(this.style, "+");
        Add(plus);
        Active = false;
        IgnoresPointer = true;
    }

    /// <param name="maxIndex">How many digits.</param>
    public void StartRandomNumberEffect(int maxIndex)
    {
        StopRandomNumberEffect();
        count = Math.Clamp(maxIndex, 0, MostDigits);
        var step = MathF.Round(style.Size * 0.62f);
        while (textGroups.Count < count)
        {
            var place = Enumerable.Range(0, DigitKinds).Select(digit => new Label(style, digit.ToString(CultureInfo.InvariantCulture)).Hidden()).ToArray();
            foreach (var label in place)
                Add(label.At((textGroups.Count + 1) * step, 0, step, style.Size * 1.3f));
            textGroups.Add(place);
        }

        for (var i = 0; i < textGroups.Count; i++)
            textGroups[i][shown[i]].Active = i < count;

        plus.At(0, 0, step, style.Size * 1.3f);
        this.Sized((count + 1) * step, style.Size * 1.3f);
        current = 0;
        wait = 0;
        Active = count > 0;
    }

    public void StopRandomNumberEffect() => Active = false;

    protected override void OnEveryFrame()
    {
        for (wait -= Game.Clocks.UnscaledDeltaTime; wait <= 0; wait += ChangeDelay)
        {
            var digits = textGroups[current];
            digits[shown[current]].Active = false;
            shown[current] = Random.Shared.Next(DigitKinds);
            digits[shown[current]].Active = true;
            current = (current + 1) % count;
        }
    }
}
