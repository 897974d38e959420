namespace KZ.Data.Localisation;

public static partial class KZExtraStrings
{
    /// <summary>The languages of the columns in <see cref="Texts"/>.</summary>
    [KeptOnReset("never changes")]
    public static readonly string[] Locales = ["en", "es", "de-DE", "fr-FR", "it-IT", "ja-JP", "ko-KR", "pt-BR", "zh-Hans", "zh-TW"];

    /// <summary>The texts by id, with a column for each language.</summary>
    [KeptOnReset("never changes")]
    public static readonly IReadOnlyDictionary<string, string[]> Texts = new Dictionary<string, string[]>
    {
        ["koth"] =
        [
            "King of the Hill", "Rey de la colina", "König des Hügels", "Roi de la colline", "Re della collina",
            "キング・オブ・ザ・ヒル", "킹 오브 더 힐", "Rei da colina", "山丘之王", "山丘之王",
        ],
        ["ctf"] =
        [
            "Capture the Flag", "Captura la bandera", "Flagge erobern", "Capture du drapeau", "Cattura la bandiera",
            "キャプチャー・ザ・フラッグ", "깃발 뺏기", "Capture a bandeira", "夺旗", "奪旗",
        ],
        ["rumble"] = ["Rumble", "Refriega", "Rauferei", "Bagarre", "Rissa", "ランブル", "럼블", "Pancadaria", "乱斗", "亂鬥"],
        ["bigfight"] =
        [
            "Big Fight", "Gran pelea", "Große Schlacht", "Grande bagarre", "Grande rissa",
            "ビッグファイト", "빅 파이트", "Grande briga", "大乱斗", "大亂鬥",
        ],
        ["points"] = ["Points", "Puntos", "Punkte", "Points", "Punti", "ポイント", "포인트", "Pontos", "分数", "分數"],
        ["captures"] = ["Captures", "Capturas", "Eroberungen", "Captures", "Catture", "キャプチャー数", "점령 횟수", "Capturas", "夺旗数", "奪旗數"],
        ["libre"] =
        [
            "Free Mode", "Modo libre", "Freies Spiel", "Mode libre", "Modalità libera",
            "フリーモード", "자유 모드", "Modo livre", "自由模式", "自由模式",
        ],
        ["lives"] = ["Lives", "Vidas", "Leben", "Vies", "Vite", "ライフ", "목숨", "Vidas", "生命", "生命"],
        ["wavesmode"] = ["Mode", "Modo", "Modus", "Mode", "Modalità", "モード", "모드", "Modo", "模式", "模式"],
        ["wavesnormal"] = ["Normal", "Normal", "Normal", "Normal", "Normale", "ノーマル", "일반", "Normal", "普通", "普通"],
        ["wavesinfinite"] = ["Infinite", "Infinito", "Endlos", "Infini", "Infinito", "エンドレス", "무한", "Infinito", "无尽", "無盡"],
        ["broth"] = ["Broth", "Caldo", "Brühe", "Bouillon", "Brodo", "ブロス", "브로스", "Caldo", "汤底", "湯底"],
        ["hoof"] = ["Hoof", "Pezuña", "Huf", "Sabot", "Zoccolo", "フーフ", "후프", "Casco", "蹄子", "蹄子"],
        ["chuck"] = ["Chuck", "Aguja", "Nacken", "Paleron", "Reale", "チャック", "척", "Acém", "肩肉", "肩胛肉"],
        ["survival"] =
        [
            "Melee", "Cuerpo a cuerpo", "Nahkampf", "Corps à corps", "Corpo a corpo",
            "乱闘", "난투전", "Corpo a corpo", "混战", "格鬥",
        ],
    };

    /// <summary>The text id of each key. Several keys may share a text.</summary>
    [KeptOnReset("never changes")]
    public static readonly IReadOnlyDictionary<string, string> Keys = new Dictionary<string, string>
    {
        ["GAMEMODE_NAME_KOTH"] = "koth",
        ["LOADSCREEN_TITLE_KOTH"] = "koth",
        ["UI_PLAYLIST_TYPE_KOTH"] = "koth",
        ["GAMEMODE_NAME_CTF"] = "ctf",
        ["LOADSCREEN_TITLE_CTF"] = "ctf",
        ["UI_PLAYLIST_TYPE_CTF"] = "ctf",
        ["GAMEMODE_NAME_RUMBLE"] = "rumble",
        ["LOADSCREEN_TITLE_RUMBLE"] = "rumble",
        ["UI_PLAYLIST_TYPE_RUMBLE"] = "rumble",
        ["GAMEMODE_NAME_BIGFIGHT"] = "bigfight",
        ["LOADSCREEN_TITLE_BIGFIGHT"] = "bigfight",
        ["UI_PLAYLIST_TYPE_BIGFIGHT"] = "bigfight",
        ["MENU_POINTS"] = "points",
        ["MENU_CAPTURES"] = "captures",
        ["GAMEMODE_NAME_LIBRE"] = "libre",
        ["LOADSCREEN_TITLE_LIBRE"] = "libre",
        ["UI_PLAYLIST_TYPE_LIBRE"] = "libre",
        ["MENU_LIVES"] = "lives",
        ["MENU_WAVES_MODE"] = "wavesmode",
        ["WAVES_MODE_NORMAL"] = "wavesnormal",
        ["WAVES_MODE_INFINITE"] = "wavesinfinite",
        ["UI_CUP_BROTH"] = "broth",
        ["UI_CUP_HOOF"] = "hoof",
        ["UI_CUP_CHUCK"] = "chuck",
        ["UI_PLAYLIST_TYPE_SURVIVAL"] = "survival",
    };
}
