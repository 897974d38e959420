/*
 * Supplies the controller window's wording in the player's language. Idioma turns the selected
 * language's code into a column number, and T reads that column from a row of Textos; the caption
 * of the settings button comes from Opcion10 with the same number. The columns of both tables
 * therefore follow the order of Locales, and a new language needs an entry at the same place in
 * each of the three. Nothing is cached, so a text that is fetched again after a change of language
 * comes out in the new one.
 */
namespace KZ.Movil;

// The window's texts in ten languages.
partial class KZVentanaMandos
{
    /// <summary>
    /// The position of a code here is its column in Textos and Opcion10. Idioma also has the
    /// positions 0, 1, 8 and 9 written into it as numbers, so moving English, Spanish or either
    /// Chinese entry means changing that method too.
    /// </summary>
    [KeptOnReset("never changes")]
    static readonly string[] Locales = ["en", "es", "de", "fr", "it", "ja", "ko", "pt", "zh-Hans", "zh-TW"];

    /// <summary>The texts, with a column for each of the <see cref="Locales"/>.</summary>
    [KeptOnReset("never changes")]
    static readonly Dictionary<Txt, string[]> Textos = new()
    {
        [Txt.Titulo] =
        [
            "CONTROLLER CONNECTED", "MANDO CONECTADO", "CONTROLLER VERBUNDEN", "MANETTE CONNECTÉE", "CONTROLLER CONNESSO", "コントローラー接続",
            "컨트롤러 연결됨", "CONTROLE CONECTADO", "手柄已连接", "手把已連接",
        ],
        [Txt.TituloManual] =
        [
            "CONTROLLERS", "MANDOS", "CONTROLLER", "MANETTES", "CONTROLLER", "コントローラー", "컨트롤러", "CONTROLES", "手柄", "手把",
        ],
        [Txt.Pregunta] =
        [
            "How will you play on this phone?", "¿Cómo vais a jugar en este móvil?", "Wie wollt ihr auf diesem Handy spielen?",
            "Comment allez-vous jouer sur ce téléphone ?", "Come giocherete su questo telefono?", "このスマホでどう遊びますか？",
            "이 휴대폰에서 어떻게 플레이할까요?", "Como vocês vão jogar neste celular?", "要怎样在这台手机上玩？", "要怎麼在這支手機上玩？",
        ],
        [Txt.Solo] =
        [
            "PLAY ALONE WITH THE CONTROLLER", "JUGAR SOLO CON EL MANDO", "ALLEIN MIT DEM CONTROLLER SPIELEN",
            "JOUER SEUL AVEC LA MANETTE", "GIOCA DA SOLO CON IL CONTROLLER", "コントローラーで1人で遊ぶ", "컨트롤러로 혼자 플레이",
            "JOGAR SOZINHO COM O CONTROLE", "单人使用手柄游玩", "單人使用手把遊玩",
        ],
        [Txt.SoloDetalle] =
        [
            "The controller moves player 1. Touch controls hide while you use it.",
            "El mando maneja al jugador 1. Los controles táctiles se ocultan al usarlo.",
            "Der Controller steuert Spieler 1. Die Touch-Steuerung wird dabei ausgeblendet.",
            "La manette contrôle le joueur 1. Les commandes tactiles se masquent quand vous l'utilisez.",
            "Il controller muove il giocatore 1. I comandi touch si nascondono mentre lo usi.", "コントローラーでプレイヤー1を操作します。使用中はタッチ操作が隠れます。",
            "컨트롤러로 플레이어 1을 조작합니다. 사용하는 동안 터치 컨트롤이 숨겨집니다.",
            "O controle move o jogador 1. Os controles de toque somem enquanto você o usa.", "手柄操控玩家1。使用手柄时触屏按键会隐藏。",
            "手把操控玩家1。使用手把時觸控按鍵會隱藏。",
        ],
        [Txt.Pantalla] =
        [
            "SCREEN + CONTROLLER (2 PLAYERS)", "PANTALLA + MANDO (2 JUGADORES)", "BILDSCHIRM + CONTROLLER (2 SPIELER)",
            "ÉCRAN + MANETTE (2 JOUEURS)", "SCHERMO + CONTROLLER (2 GIOCATORI)", "画面＋コントローラー（2人）", "화면 + 컨트롤러 (2명)",
            "TELA + CONTROLE (2 JOGADORES)", "触屏 + 手柄（2名玩家）", "觸控 + 手把（2名玩家）",
        ],
        [Txt.PantallaDetalle] =
        [
            "Player 1 on the touch screen and player 2 on the controller, on this phone.",
            "Jugador 1 con la pantalla táctil y jugador 2 con el mando, en este mismo móvil.",
            "Spieler 1 am Touchscreen und Spieler 2 mit dem Controller, auf diesem Handy.",
            "Joueur 1 sur l'écran tactile et joueur 2 à la manette, sur ce téléphone.",
            "Giocatore 1 sul touch screen e giocatore 2 con il controller, su questo telefono.", "このスマホでプレイヤー1はタッチ操作、プレイヤー2はコントローラー。",
            "이 휴대폰에서 플레이어 1은 터치, 플레이어 2는 컨트롤러로 플레이합니다.", "Jogador 1 na tela de toque e jogador 2 no controle, neste celular.",
            "在这台手机上，玩家1用触屏，玩家2用手柄。", "在這支手機上，玩家1用觸控，玩家2用手把。",
        ],
        [Txt.Pie] =
        [
            "Tap an option or pick with the controller (A)", "Toca una opción o elige con el mando (A)",
            "Tippe auf eine Option oder wähle mit dem Controller (A)", "Touchez une option ou choisissez avec la manette (A)",
            "Tocca un'opzione o scegli con il controller (A)", "項目をタップするか、コントローラー（A）で選択", "옵션을 누르거나 컨트롤러(A)로 선택하세요",
            "Toque numa opção ou escolha com o controle (A)", "点击选项，或用手柄（A）选择", "點選選項，或用手把（A）選擇",
        ],
        [Txt.Detectados] =
        [
            "Detected controllers:", "Mandos detectados:", "Erkannte Controller:", "Manettes détectées :", "Controller rilevati:",
            "検出したコントローラー：", "감지된 컨트롤러:", "Controles detectados:", "检测到的手柄：", "偵測到的手把：",
        ],
        [Txt.Ninguno] =
        [
            "none", "ninguno", "keine", "aucune", "nessuno", "なし", "없음", "nenhum", "无", "無",
        ],
        [Txt.Jugador] =
        [
            "player", "jugador", "Spieler", "joueur", "giocatore", "プレイヤー", "플레이어", "jogador", "玩家", "玩家",
        ],
        [Txt.SinJugador] =
        [
            "no player yet", "sin jugador", "noch kein Spieler", "pas encore de joueur", "nessun giocatore", "未割り当て", "아직 플레이어 없음",
            "sem jogador", "尚未分配", "尚未分配",
        ],
        [Txt.Pulsando] =
        [
            "pressing", "pulsando", "gedrückt", "appui", "premuto", "入力", "입력", "pressionando", "按下", "按下",
        ],
        [Txt.Cerrar] =
        [
            "CLOSE", "CERRAR", "SCHLIESSEN", "FERMER", "CHIUDI", "閉じる", "닫기", "FECHAR", "关闭", "關閉",
        ],
    };

    /// <summary>The caption of the button in the settings.</summary>
    [KeptOnReset("never changes")]
    static readonly string[] Opcion10 =
    [
        "Controllers", "Mandos", "Controller", "Manettes", "Controller", "コントローラー", "컨트롤러", "Controles", "手柄", "手把",
    ];

    /// <summary>
    /// The keys of Textos. A member without a row there compiles, but T then throws a
    /// KeyNotFoundException when it is asked for it.
    /// </summary>
    enum Txt
    {
        Titulo, TituloManual, Pregunta, Solo, SoloDetalle, Pantalla, PantallaDetalle, Pie, Detectados, Ninguno, Jugador, SinJugador, Pulsando, Cerrar,
    }

    /// <summary>The column of the player's language; English if the table lacks it.</summary>
    static int Idioma()
    {
        // Without a selected language, or with an empty code, only Spanish (column 1) and English
        // (column 0) are possible, as KZIdioma decides.
        if (Languages.Selected?.Code is not { Length: > 0 } code) return KZIdioma.EsEspanol ? 1 : 0;
        // Chinese is settled before the prefix search, because codes such as zh-HK or zh-Hant
        // begin with neither zh-Hans nor zh-TW and would end up in English. Those two give column
        // 9, while zh, zh-CN and zh-Hans give 8.
        if (code.StartsWith("zh", StringComparison.Ordinal)) return code.Contains("TW") || code.Contains("Hant") || code.Contains("HK") ? 9 : 8;
        // A prefix is enough, so that regional codes find their language: es-MX gives 1 and pt-BR
        // gives 7. For a code like ru, FindIndex returns -1, which Max turns into column 0.
        return Math.Max(0, Array.FindIndex(Locales, locale => code.StartsWith(locale, StringComparison.Ordinal)));
    }

    /// <summary>
    /// Works out the column on each call. A row with fewer than ten texts would throw an
    /// IndexOutOfRangeException, but only for players whose language is one of the missing last
    /// columns.
    /// </summary>
    static string T(Txt row) => Textos[row][Idioma()];
}
