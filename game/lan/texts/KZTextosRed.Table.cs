namespace KZ.Online;

partial class KZTextosRed
{
    /// <summary>The texts of each key, one for every entry of <see cref="Locales"/>.</summary>
    public static readonly IReadOnlyDictionary<string, string[]> Textos = new Dictionary<string, string[]>
    {
        ["modo"] = ["MODE", "MODO", "MODUS", "MODE", "MODALITÀ", "モード", "모드", "MODO", "模式", "模式"],
        ["mapa"] = ["MAP", "MAPA", "ARENA", "ARÈNE", "ARENA", "ステージ", "스테이지", "ARENA", "场地", "場地"],
        ["victorias"] = ["WINS", "VICTORIAS", "SIEGE", "VICTOIRES", "VITTORIE", "勝利数", "승리 수", "VITÓRIAS", "胜场", "勝場"],
        ["azar"] = ["RANDOM", "ALEATORIO", "ZUFALL", "ALÉATOIRE", "CASUALE", "ランダム", "무작위", "ALEATÓRIO", "随机", "隨機"],
        ["lan"] = ["LAN", "LAN", "LAN", "LAN", "LAN", "LAN", "LAN", "LAN", "局域网", "區域網路"],
        ["descripcion"] =
        [
            "Play with phones and PCs on the same Wi-Fi. Tap a room to join, or create your own.",
            "Juega con móviles y PC en la misma Wi-Fi. Toca una sala para entrar o crea la tuya.",
            "Spiele mit Handys und PCs im selben WLAN. Wähle einen Raum oder erstelle deinen eigenen.",
            "Joue avec des téléphones et des PC sur le même Wi-Fi. Choisis un salon ou crée le tien.",
            "Gioca con telefoni e PC sullo stesso Wi-Fi. Scegli una stanza o crea la tua.",
            "同じWi-FiのスマホやPCと遊べます。ルームを選んで参加するか、自分で作りましょう。",
            "같은 Wi-Fi의 휴대폰, PC와 함께 플레이하세요. 방을 골라 참가하거나 직접 만드세요.",
            "Jogue com celulares e PCs no mesmo Wi-Fi. Escolha uma sala para entrar ou crie a sua.",
            "与同一 Wi-Fi 下的手机和电脑一起玩。选择房间加入,或自己创建一个。",
            "與同一 Wi-Fi 下的手機和電腦一起玩。選擇房間加入,或自己建立一個。",
        ],
        ["nombre"] = ["NAME", "NOMBRE", "NAME", "NOM", "NOME", "名前", "이름", "NOME", "名字", "名字"],
        ["salas"] =
        [
            "ROOMS ON YOUR NETWORK", "SALAS EN TU RED", "RÄUME IN DEINEM NETZWERK", "SALONS SUR TON RÉSEAU", "STANZE NELLA TUA RETE",
            "ネットワーク上のルーム", "내 네트워크의 방", "SALAS NA SUA REDE", "你网络中的房间", "你網路中的房間",
        ],
        ["buscando"] =
        [
            "Searching for rooms... The host must have a room open on the same Wi-Fi.",
            "Buscando salas... El anfitrión debe tener una sala abierta en la misma Wi-Fi.",
            "Suche nach Räumen… Der Host muss im selben WLAN einen Raum geöffnet haben.",
            "Recherche de salons… L'hôte doit avoir ouvert un salon sur le même Wi-Fi.",
            "Ricerca di stanze… L'host deve avere una stanza aperta sulla stessa rete Wi-Fi.",
            "ルームを検索中… ホストが同じWi-Fiでルームを開いている必要があります。",
            "방을 찾는 중… 호스트가 같은 Wi-Fi에서 방을 열어야 합니다.",
            "Procurando salas… O anfitrião precisa ter uma sala aberta no mesmo Wi-Fi.", "正在搜索房间… 房主需要在同一 Wi-Fi 下开启房间。",
            "正在搜尋房間… 房主需要在同一 Wi-Fi 下開啟房間。",
        ],
        ["crear"] =
        [
            "CREATE ROOM", "CREAR SALA", "RAUM ERSTELLEN", "CRÉER UN SALON", "CREA STANZA", "ルームを作る", "방 만들기", "CRIAR SALA",
            "创建房间", "建立房間",
        ],
        ["por_ip"] =
        [
            "Connect by IP", "Conectar por IP", "Per IP verbinden", "Connexion par IP", "Connetti tramite IP", "IPで接続", "IP로 연결",
            "Conectar por IP", "通过 IP 连接", "透過 IP 連線",
        ],
        ["volver"] = ["BACK", "VOLVER", "ZURÜCK", "RETOUR", "INDIETRO", "もどる", "뒤로", "VOLTAR", "返回", "返回"],
        ["conectar"] = ["CONNECT", "CONECTAR", "VERBINDEN", "SE CONNECTER", "CONNETTI", "接続", "연결", "CONECTAR", "连接", "連線"],
        ["ip_ayuda"] =
        [
            "For VPNs, or if the room does not appear, enter the host's IP.",
            "Para VPN, o si la sala no aparece, escribe la IP del anfitrión.",
            "Kein Raum zu sehen, oder ein VPN? Gib die IP des Hosts ein.",
            "Avec un VPN, ou si le salon n'apparaît pas, saisis l'IP de l'hôte.",
            "Con una VPN, o se la stanza non compare, inserisci l'IP dell'host.",
            "VPNの場合やルームが見えない場合は、ホストのIPを入力してください。",
            "VPN을 쓰거나 방이 보이지 않으면 호스트의 IP를 입력하세요.", "Com VPN, ou se a sala não aparecer, digite o IP do anfitrião.",
            "使用 VPN 或找不到房间时,请输入房主的 IP。", "使用 VPN 或找不到房間時,請輸入房主的 IP。",
        ],
        ["ip"] = ["IP", "IP", "IP", "IP", "IP", "IP", "IP", "IP", "IP", "IP"],
        ["puerto"] = ["PORT", "PUERTO", "PORT", "PORT", "PORTA", "ポート", "포트", "PORTA", "端口", "連接埠"],
        ["escribe_ip"] =
        [
            "Enter the host's IP.", "Escribe la IP del anfitrión.", "Gib die IP des Hosts ein.", "Saisis l'IP de l'hôte.",
            "Inserisci l'IP dell'host.", "ホストのIPを入力してください。", "호스트의 IP를 입력하세요.", "Digite o IP do anfitrião.",
            "请输入房主的 IP。", "請輸入房主的 IP。",
        ],
        ["sala_de"] =
        [
            "{0}'s room", "Sala de {0}", "Raum von {0}", "Salon de {0}", "Stanza di {0}", "{0} のルーム", "{0}의 방", "Sala de {0}",
            "{0} 的房间", "{0} 的房間",
        ],
        ["otra_version"] =
        [
            "DIFFERENT VERSION", "OTRA VERSIÓN", "ANDERE VERSION", "AUTRE VERSION", "VERSIONE DIVERSA", "別のバージョン", "다른 버전",
            "OUTRA VERSÃO", "版本不同", "版本不同",
        ],
        ["llena"] = ["FULL", "LLENA", "VOLL", "COMPLET", "PIENA", "満員", "가득 참", "CHEIA", "已满", "已滿"],
        ["jugador_1"] =
        [
            "{0} player", "{0} jugador", "{0} Spieler", "{0} joueur", "{0} giocatore", "{0}人", "{0}명", "{0} jogador", "{0} 名玩家",
            "{0} 名玩家",
        ],
        ["jugador_n"] =
        [
            "{0} players", "{0} jugadores", "{0} Spieler", "{0} joueurs", "{0} giocatori", "{0}人", "{0}명", "{0} jogadores", "{0} 名玩家",
            "{0} 名玩家",
        ],
        ["bruta_1"] =
        [
            "{0} bruiser", "{0} bruta", "{0} Raufbold", "{0} bagarreur", "{0} lottatore", "{0}体", "{0}마리", "{0} brigão", "{0} 个角色",
            "{0} 個角色",
        ],
        ["bruta_n"] =
        [
            "{0} bruisers", "{0} brutas", "{0} Raufbolde", "{0} bagarreurs", "{0} lottatori", "{0}体", "{0}마리", "{0} brigões",
            "{0} 个角色", "{0} 個角色",
        ],
        ["sala"] = ["ROOM", "SALA", "RAUM", "SALON", "STANZA", "ルーム", "방", "SALA", "房间", "房間"],
        ["anfitrion"] = ["HOST", "ANFITRIÓN", "HOST", "HÔTE", "HOST", "ホスト", "호스트", "ANFITRIÃO", "房主", "房主"],
        ["conectado"] =
        [
            "CONNECTED", "CONECTADO", "VERBUNDEN", "CONNECTÉ", "CONNESSO", "接続済み", "연결됨", "CONECTADO", "已连接", "已連線",
        ],
        ["conectando"] =
        [
            "CONNECTING...", "CONECTANDO...", "VERBINDE…", "CONNEXION…", "CONNESSIONE…", "接続中…", "연결 중…", "CONECTANDO…", "连接中…",
            "連線中…",
        ],
        ["sala_cerrada"] =
        [
            "ROOM CLOSED", "SALA CERRADA", "RAUM GESCHLOSSEN", "SALON FERMÉ", "STANZA CHIUSA", "ルーム終了", "방이 닫힘", "SALA FECHADA",
            "房间已关闭", "房間已關閉",
        ],
        ["cerrar"] = ["CLOSE", "CERRAR", "SCHLIESSEN", "FERMER", "CHIUDI", "とじる", "닫기", "FECHAR", "关闭", "關閉"],
        ["salir_sala"] =
        [
            "LEAVE ROOM", "SALIR DE LA SALA", "RAUM VERLASSEN", "QUITTER LE SALON", "ESCI DALLA STANZA", "ルームを出る", "방 나가기",
            "SAIR DA SALA", "离开房间", "離開房間",
        ],
        ["tu"] = ["(you)", "(tú)", "(du)", "(toi)", "(tu)", "(あなた)", "(나)", "(você)", "(你)", "(你)"],
        ["sin_brutas"] =
        [
            "NO BRUISERS", "SIN BRUTAS", "KEINE RAUFBOLDE", "AUCUN BAGARREUR", "NESSUN LOTTATORE", "キャラなし", "캐릭터 없음",
            "SEM BRIGÕES", "没有角色", "沒有角色",
        ],
        ["listo"] = ["READY", "LISTO", "BEREIT", "PRÊT", "PRONTO", "準備OK", "준비 완료", "PRONTO", "准备好了", "準備好了"],
        ["esperando"] =
        [
            "WAITING", "ESPERANDO", "WARTET", "EN ATTENTE", "IN ATTESA", "待機中", "대기 중", "AGUARDANDO", "等待中", "等待中",
        ],
        ["host_listos"] =
        [
            "Everyone is ready: choose a mode and map, then start the match.", "Todos listos: elige modo y mapa y empieza la partida.",
            "Alle sind bereit: Wähle Modus und Arena und starte das Spiel.",
            "Tout le monde est prêt : choisis un mode et une arène, puis lance la partie.",
            "Tutti pronti: scegli modalità e arena, poi avvia la partita.", "全員準備OK! モードとステージを選んで試合を始めましょう。",
            "모두 준비되었습니다. 모드와 스테이지를 고르고 경기를 시작하세요.",
            "Todos prontos: escolha o modo e a arena e comece a partida.", "所有人已准备: 选择模式和场地,然后开始比赛。",
            "所有人已準備: 選擇模式和場地,然後開始比賽。",
        ],
        ["host_espera"] =
        [
            "Add your bruisers. Start when everyone is READY.", "Une tus brutas. Empieza cuando todos estén LISTOS.",
            "Füge deine Raufbolde hinzu. Starte, wenn alle BEREIT sind.",
            "Ajoute tes bagarreurs. Lance la partie quand tout le monde est PRÊT.",
            "Aggiungi i tuoi lottatori. Inizia quando tutti sono PRONTI.", "キャラを参加させましょう。全員が準備OKになったら開始できます。",
            "캐릭터를 추가하세요. 모두 준비되면 시작하세요.", "Adicione seus brigões. Comece quando todos estiverem PRONTOS.",
            "添加你的角色。所有人准备好后即可开始。", "新增你的角色。所有人準備好後即可開始。",
        ],
        ["cliente_espera"] =
        [
            "Add your bruisers and confirm them (READY). The host will start the match.",
            "Une tus brutas y confírmalas (LISTO). El anfitrión empezará la partida.",
            "Füge deine Raufbolde hinzu und bestätige sie (BEREIT). Der Host startet das Spiel.",
            "Ajoute tes bagarreurs et confirme-les (PRÊT). L'hôte lancera la partie.",
            "Aggiungi i tuoi lottatori e confermali (PRONTO). L'host avvierà la partita.",
            "キャラを参加させて決定しましょう(準備OK)。試合はホストが始めます。",
            "캐릭터를 추가하고 확정하세요(준비 완료). 경기는 호스트가 시작합니다.",
            "Adicione seus brigões e confirme (PRONTO). O anfitrião começará a partida.", "添加你的角色并确认(准备好了)。房主会开始比赛。",
            "新增你的角色並確認(準備好了)。房主會開始比賽。",
        ],
        ["entra_local"] =
        [
            "Open the Local menu to add your bruisers.", "Entra en el menú Local para unir tus brutas.",
            "Öffne das lokale Menü, um deine Raufbolde hinzuzufügen.", "Ouvre le menu Local pour ajouter tes bagarreurs.",
            "Apri il menu Locale per aggiungere i tuoi lottatori.", "ローカルメニューを開いてキャラを参加させてください。",
            "로컬 메뉴를 열어 캐릭터를 추가하세요.", "Abra o menu Local para adicionar seus brigões.", "打开本地菜单以添加你的角色。",
            "開啟本機選單以新增你的角色。",
        ],
        ["jugador"] = ["Player", "Jugador", "Spieler", "Joueur", "Giocatore", "プレイヤー", "플레이어", "Jogador", "玩家", "玩家"],
        ["un_jugador"] =
        [
            "A player", "Un jugador", "Ein Spieler", "Un joueur", "Un giocatore", "プレイヤー", "플레이어", "Um jogador", "一名玩家",
            "一名玩家",
        ],
        ["no_abrir"] =
        [
            "Could not open the room on port {0}.", "No se pudo abrir la sala en el puerto {0}.",
            "Der Raum konnte auf Port {0} nicht geöffnet werden.", "Impossible d'ouvrir le salon sur le port {0}.",
            "Impossibile aprire la stanza sulla porta {0}.", "ポート {0} でルームを開けませんでした。", "{0} 포트에서 방을 열 수 없습니다.",
            "Não foi possível abrir a sala na porta {0}.", "无法在端口 {0} 上开启房间。", "無法在連接埠 {0} 上開啟房間。",
        ],
        ["abierta"] =
        [
            "Room open. Waiting for players...", "Sala abierta. Esperando jugadores...", "Raum geöffnet. Warte auf Spieler…",
            "Salon ouvert. En attente de joueurs…", "Stanza aperta. In attesa di giocatori…", "ルームを開きました。参加者を待っています…",
            "방이 열렸습니다. 플레이어를 기다리는 중…", "Sala aberta. Aguardando jogadores…", "房间已开启。正在等待玩家…",
            "房間已開啟。正在等待玩家…",
        ],
        ["solo_anfitrion"] =
        [
            "Only the host can start the match.", "Solo el anfitrión puede empezar la partida.", "Nur der Host kann das Spiel starten.",
            "Seul l'hôte peut lancer la partie.", "Solo l'host può avviare la partita.", "試合を始められるのはホストだけです。",
            "호스트만 경기를 시작할 수 있습니다.", "Só o anfitrião pode começar a partida.", "只有房主可以开始比赛。",
            "只有房主可以開始比賽。",
        ],
        ["max_brutas"] =
        [
            "{0} bruisers in the room; the maximum is {1}.", "Hay {0} brutas en la sala; el máximo es {1}.",
            "{0} Raufbolde im Raum; höchstens {1} sind erlaubt.", "{0} bagarreurs dans le salon ; le maximum est de {1}.",
            "{0} lottatori nella stanza; il massimo è {1}.", "ルームに{0}体います。最大は{1}体です。",
            "방에 캐릭터가 {0}마리 있습니다; 최대 {1}마리입니다.", "Há {0} brigões na sala; o máximo é {1}.",
            "房间里有 {0} 个角色;最多 {1} 个。", "房間裡有 {0} 個角色;最多 {1} 個。",
        ],
        ["nadie_mas"] =
        [
            "Nobody else is in the room yet.", "Aún no hay nadie más en la sala.", "Außer dir ist noch niemand im Raum.",
            "Il n'y a encore personne d'autre dans le salon.", "Non c'è ancora nessun altro nella stanza.",
            "ルームにはまだほかに誰もいません。", "아직 방에 다른 사람이 없습니다.", "Ninguém mais entrou na sala ainda.",
            "房间里还没有其他人。", "房間裡還沒有其他人。",
        ],
        ["no_listo"] =
        [
            "{0} is not ready yet.", "{0} aún no está listo.", "{0} ist noch nicht bereit.", "{0} n'est pas encore prêt.",
            "{0} non è ancora pronto.", "{0} はまだ準備中です。", "{0} 님이 아직 준비되지 않았습니다.", "{0} ainda não está pronto.",
            "{0} 还没有准备好。", "{0} 還沒有準備好。",
        ],
        ["conectando_a"] =
        [
            "Connecting to {0}...", "Conectando con {0}...", "Verbinde mit {0}…", "Connexion à {0}…", "Connessione a {0}…", "{0} に接続中…",
            "{0}에 연결 중…", "Conectando a {0}…", "正在连接 {0}…", "正在連線至 {0}…",
        ],
        ["no_conectar"] =
        [
            "Could not connect to {0}.", "No se pudo conectar con {0}.", "Keine Verbindung zu {0} möglich.",
            "Impossible de se connecter à {0}.", "Impossibile connettersi a {0}.", "{0} に接続できませんでした。",
            "{0}에 연결할 수 없습니다.", "Não foi possível conectar a {0}.", "无法连接 {0}。", "無法連線至 {0}。",
        ],
        ["salio"] =
        [
            "{0} left the room.", "{0} salió de la sala.", "{0} hat den Raum verlassen.", "{0} a quitté le salon.",
            "{0} ha lasciato la stanza.", "{0} がルームを出ました。", "{0} 님이 방을 나갔습니다.", "{0} saiu da sala.", "{0} 离开了房间。",
            "{0} 離開了房間。",
        ],
        ["esperando_a"] =
        [
            "Waiting for {0}...", "Esperando a {0}...", "Warte auf {0}…", "En attente de {0}…", "In attesa di {0}…", "{0} を待っています…",
            "{0} 님을 기다리는 중…", "Esperando {0}…", "正在等待 {0}…", "正在等待 {0}…",
        ],
        ["entro"] =
        [
            "{0} joined the room.", "{0} entró en la sala.", "{0} ist dem Raum beigetreten.", "{0} a rejoint le salon.",
            "{0} è nella stanza.", "{0} がルームに入りました。", "{0} 님이 방에 들어왔습니다.", "{0} entrou na sala.", "{0} 加入了房间。",
            "{0} 加入了房間。",
        ],
        ["perdida"] =
        [
            "Lost connection to the host.", "Se perdió la conexión con el anfitrión.", "Verbindung zum Host verloren.",
            "Connexion avec l'hôte perdue.", "Connessione con l'host persa.", "ホストとの接続が切れました。",
            "호스트와의 연결이 끊겼습니다.", "A conexão com o anfitrião foi perdida.", "与房主的连接已断开。", "與房主的連線已中斷。",
        ],
        ["conectado_sala"] =
        [
            "Connected to the room.", "Conectado a la sala.", "Mit dem Raum verbunden.", "Connecté au salon.", "Connesso alla stanza.",
            "ルームに接続しました。", "방에 연결되었습니다.", "Conectado à sala.", "已连接到房间。", "已連線至房間。",
        ],
        ["empezo"] =
        [
            "The host has started the match. Joining...", "El anfitrión ha empezado la partida. Entrando...",
            "Der Host hat das Spiel gestartet. Du trittst bei…", "L'hôte a lancé la partie. Connexion…",
            "L'host ha avviato la partita. Accesso…", "ホストが試合を始めました。参加中…", "호스트가 경기를 시작했습니다. 참가하는 중…",
            "O anfitrião começou a partida. Entrando…", "房主已开始比赛。正在加入…", "房主已開始比賽。正在加入…",
        ],
        ["version"] =
        [
            "The host has a different version of the game. Everyone must use the same version.",
            "El anfitrión tiene otra versión del juego. Todos deben usar la misma.",
            "Der Host hat eine andere Version des Spiels. Alle brauchen dieselbe.",
            "L'hôte a une autre version du jeu. Tout le monde doit avoir la même.",
            "L'host ha una versione diversa del gioco. Tutti devono usare la stessa.",
            "ホストのゲームはバージョンが違います。全員が同じバージョンを使ってください。",
            "호스트의 게임 버전이 다릅니다. 모두 같은 버전을 사용해야 합니다.",
            "O anfitrião tem outra versão do jogo. Todos precisam usar a mesma.", "房主的游戏版本不同。所有人必须使用相同版本。",
            "房主的遊戲版本不同。所有人必須使用相同版本。",
        ],
        ["sala_llena"] =
        [
            "The room is full.", "La sala está llena.", "Der Raum ist voll.", "Le salon est complet.", "La stanza è piena.",
            "ルームは満員です。", "방이 가득 찼습니다.", "A sala está cheia.", "房间已满。", "房間已滿。",
        ],
        ["no_buscar"] =
        [
            "Cannot search for rooms (UDP port {0}).", "No se pueden buscar salas (puerto UDP {0}).",
            "Räume können nicht gesucht werden (UDP-Port {0}).", "Impossible de rechercher des salons (port UDP {0}).",
            "Impossibile cercare stanze (porta UDP {0}).", "ルームを検索できません(UDPポート {0})。",
            "방을 검색할 수 없습니다(UDP 포트 {0}).", "Não é possível procurar salas (porta UDP {0}).", "无法搜索房间(UDP 端口 {0})。",
            "無法搜尋房間(UDP 連接埠 {0})。",
        ],
    };
}
