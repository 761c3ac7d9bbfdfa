/*
 * Popup that changes the language of the game. The constructor makes one row per language, all in
 * one toggle group, and gives them to the popup; Setup ticks the current language and binds the
 * rows. Picking another language stores it and loads the init scene, while picking the current one
 * does nothing but click.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>The five languages, each in its own words.</summary>
[View("Prefabs/Main/Set/SelectLanguageUI")]
public sealed class SelectLanguageUI : UIItem
{
    private readonly ToggleGroup group = new();
    private readonly List<(LanguageType Language, ChoiceRow Row)> rows;
    private readonly ChoicePopup popup;

    public SelectLanguageUI()
    {
        FadesOut(0.12f);
        rows =
        [
            (LanguageType.Korean, Row("한국어", "가", 0xff2f7fe0)), (LanguageType.ChineseTraditional, Row("繁體中文", "繁", 0xffd42f5f)),
            (LanguageType.ChineseSimplified, Row("简体中文", "简", 0xffcf7a1c)), (LanguageType.Japanese, Row("日本語", "あ", 0xff7d45d6)),
            (LanguageType.English, Row("English", "A", 0xff35a04a)),
        ];
        popup = new ChoicePopup(rows.ConvertAll(static choice => choice.Row));
    }

    private ChoiceRow Row(string name, string letter, uint colour) =>
        new ChoiceRow(group, new(colour), name).With(new Label(Texts.Outlined.Centred.Sized(26), letter).At(350, 9, 48, 46));

    protected override Node Build() => new Node { Pieces.Cover(), popup }.Stretched();

    public void Setup()
    {
        popup.Title = StringsHelper.GetMessage(StringsHelper.Message.ChangeLanguage);
        // Without a match Find returns a default tuple, whose Row is null; then the last row,
        // English, is ticked.
        var current = rows.Find(static choice => choice.Language == ApplicationManager.Language).Row ?? rows[^1].Row;
        // Ticked before the handlers are attached, so opening the popup neither clicks nor changes
        // the language.
        current.SetSilently(true);
        foreach (var (language, row) in rows)
            On(row, isOn => OnClick(language, isOn));
        On(popup.Close, OnClickClose);
    }

    /// <summary>Every text on every screen follows, because everything begins anew.</summary>
    private static void OnClick(LanguageType language, bool isOn)
    {
        SoundManager.PlayClickLevel2();
        // A row that goes off reports here too, and picking the current language would restart the
        // game for nothing.
        if (!isOn || language == ApplicationManager.Language)
            return;

        // Stored first, since the scene that loads next has to find the new choice.
        ApplicationManager.KeepLanguage(language);
        JinterSceneManager.LoadScene(SceneType.InitScene);
    }
}
