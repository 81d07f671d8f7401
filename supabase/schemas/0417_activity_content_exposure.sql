-- What people breathe, touch and hear.

select private.add_hazards('CONFINED_SPACES', $$[
  {
    "code": "CSE-01",
    "severity": 5,
    "title": "Not enough oxygen",
    "title_ar": "نقص الأكسجين",
    "description": "Rust, rotting matter or purge gas uses up the oxygen in a closed tank. People drop at the foot of the ladder.",
    "description_ar": "الصدأ والتعفن وغاز الطرد تستهلك أكسجين الخزان المغلق، فيسقط الناس عند أسفل السلم.",
    "controls": [
      {
        "code": "CSE-01-1",
        "type": "ELIMINATION",
        "title": "Do the job from outside the space",
        "title_ar": "نفّذ العمل من خارج المكان",
        "description": "Camera, long-handled tools, a vacuum truck or a cleaning head save most entries.",
        "description_ar": "الكاميرا والأدوات الطويلة وشاحنة الشفط ورأس التنظيف تغني عن معظم حالات الدخول."
      },
      {
        "code": "CSE-01-2",
        "type": "ENGINEERING",
        "title": "Blow fresh air in the whole time",
        "title_ar": "ادفع هواءً نقيًا طوال الوقت",
        "description": "From clean air outside, with the hose down to where people breathe. Fan off means everybody out.",
        "description_ar": "من هواء نظيف في الخارج، والخرطوم عند مستوى التنفس. توقفت المروحة: يخرج الجميع."
      },
      {
        "code": "CSE-01-3",
        "type": "ADMINISTRATIVE",
        "title": "Test the air at top, middle and bottom",
        "title_ar": "اختبر الهواء في الأعلى والوسط والقاع",
        "description": "From outside, on a hose. Nobody enters while oxygen or gas is outside the limits for this work.",
        "description_ar": "من الخارج بخرطوم. لا دخول ما دام الأكسجين أو الغاز خارج الحدود المقررة لهذا العمل."
      },
      {
        "code": "CSE-01-4",
        "type": "ADMINISTRATIVE",
        "title": "Gas meter on each person, out at its alarm",
        "title_ar": "جهاز غاز على كل شخص والخروج مع صفيره",
        "description": "Test again after every break. The number on the permit was true this morning.",
        "description_ar": "أعد الاختبار بعد كل توقف، فالقراءة في التصريح كانت صحيحة في الصباح."
      }
    ]
  },
  {
    "code": "CSE-02",
    "severity": 5,
    "title": "Poison gas from sludge or sewage",
    "title_ar": "غاز سام من الحمأة أو الصرف",
    "description": "Stirring sewage sets hydrogen sulphide free. It kills the sense of smell first, then the person.",
    "description_ar": "تقليب الصرف يطلق كبريتيد الهيدروجين، فيقتل حاسة الشم أولًا ثم الإنسان.",
    "controls": [
      {
        "code": "CSE-02-1",
        "type": "ENGINEERING",
        "title": "Pump and wash the space out before entry",
        "title_ar": "اسحب محتوى المكان واغسله قبل الدخول",
        "description": "A water jet from outside loosens the last sludge.",
        "description_ar": "نفث المياه من الخارج يفكك آخر الحمأة."
      },
      {
        "code": "CSE-02-2",
        "type": "ENGINEERING",
        "title": "Engines far from hatch and fan",
        "title_ar": "المحركات بعيدة عن الفتحة والمروحة",
        "description": "Exhaust drawn in by the blower has killed whole crews.",
        "description_ar": "العادم الذي تسحبه المروحة قتل أطقمًا كاملة."
      },
      {
        "code": "CSE-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Four-gas meter, bump-tested today",
        "title_ar": "جهاز أربعة غازات مجرَّب اليوم",
        "description": "It shows oxygen, flammable gas, carbon monoxide and hydrogen sulphide. No bump test, no entry.",
        "description_ar": "يقيس الأكسجين والغاز القابل للاشتعال وأول أكسيد الكربون وكبريتيد الهيدروجين. لم يُجرَّب: لا دخول."
      },
      {
        "code": "CSE-02-4",
        "type": "PPE",
        "title": "Air-line breathing set where gas can return",
        "title_ar": "جهاز تنفس بخرطوم حيث قد يعود الغاز",
        "description": "A small bottle on the belt gives air for the way out. Filter masks do not give oxygen.",
        "description_ar": "أسطوانة صغيرة على الحزام تعطي هواءً للخروج. القناع ذو الفلتر لا يعطي أكسجينًا."
      }
    ]
  },
  {
    "code": "CSE-03",
    "severity": 5,
    "title": "Vapour inside explodes",
    "title_ar": "انفجار الأبخرة في الداخل",
    "description": "Solvent, fuel or sewer gas needs one lamp, drill or phone.",
    "description_ar": "المذيبات والوقود وغاز الصرف تنتظر لمبة أو شنيورًا أو هاتفًا.",
    "controls": [
      {
        "code": "CSE-03-1",
        "type": "ENGINEERING",
        "title": "Explosion-proof fan and lamps",
        "title_ar": "مروحة وإضاءة مقاومة للانفجار",
        "description": "Bond the fan hose to the tank. Never blow in oxygen.",
        "description_ar": "اربط خرطوم المروحة كهربائيًا بالخزان، ولا تضخ الأكسجين أبدًا."
      },
      {
        "code": "CSE-03-2",
        "type": "ADMINISTRATIVE",
        "title": "Out as soon as the gas meter sounds",
        "title_ar": "اخرج فور إنذار جهاز الغاز",
        "description": "It is set to the flammable gas limit for this work. Before any welding or grinding inside the reading must be zero.",
        "description_ar": "الجهاز مضبوط على حد الغاز القابل للاشتعال المقرر لهذا العمل. وقبل كل لحام أو جلخ في الداخل يجب أن تكون القراءة صفرًا."
      },
      {
        "code": "CSE-03-3",
        "type": "ADMINISTRATIVE",
        "title": "One small can of paint inside at a time",
        "title_ar": "عبوة دهان صغيرة واحدة في الداخل كل مرة",
        "description": "Mix outside, take it in closed and bring the empty one out.",
        "description_ar": "اخلط في الخارج، وأدخلها مغلقة وأخرج الفارغة."
      }
    ]
  },
  {
    "code": "CSE-04",
    "severity": 5,
    "title": "Buried in grain, sand or cement",
    "title_ar": "الانغمار في الحبوب أو الرمل أو الأسمنت",
    "description": "The crust over a hollow breaks, or somebody opens the outlet, and the person is gone within seconds.",
    "description_ar": "تنكسر القشرة فوق فراغ، أو يفتح أحدهم المخرج، فيختفي العامل خلال ثوانٍ.",
    "controls": [
      {
        "code": "CSE-04-1",
        "type": "ELIMINATION",
        "title": "Empty silos from below, without entry",
        "title_ar": "فرّغ الصومعة من الأسفل دون دخول",
        "description": "Use vibrators, air lances or a pole through the hatch to break bridges.",
        "description_ar": "استعمل الهزازات أو رماح الهواء أو عصا من الفتحة لكسر التكتلات."
      },
      {
        "code": "CSE-04-2",
        "type": "ENGINEERING",
        "title": "Lock silo feeder and outlet",
        "title_ar": "ضع قفلك على تغذية الصومعة ومخرجها",
        "description": "Both, with the key in the pocket of the person who goes in.",
        "description_ar": "كلاهما، والمفتاح في جيب من سيدخل."
      },
      {
        "code": "CSE-04-3",
        "type": "ADMINISTRATIVE",
        "title": "Never stand on or under stored material",
        "title_ar": "لا تقف فوق المادة المخزنة ولا تحتها",
        "description": "Work from above it, on a seat or platform, and clean the walls from the top down.",
        "description_ar": "اعمل من فوقها على مقعد أو منصة، ونظّف الجدران من أعلى إلى أسفل."
      },
      {
        "code": "CSE-04-4",
        "type": "PPE",
        "title": "Short lifeline, held tight",
        "title_ar": "حبل إنقاذ قصير ومشدود",
        "description": "Nobody can then sink past the waist.",
        "description_ar": "فلا يغوص أحد أكثر من وسطه."
      }
    ]
  },
  {
    "code": "CSE-05",
    "severity": 5,
    "title": "Liquid, steam or rain runs in",
    "title_ar": "دخول سائل أو بخار أو أمطار",
    "description": "A valve opened elsewhere, or a storm kilometres away, fills a manhole in a minute.",
    "description_ar": "محبس يُفتح في مكان آخر، أو عاصفة على بُعد كيلومترات، يملأ الغرفة في دقيقة.",
    "controls": [
      {
        "code": "CSE-05-1",
        "type": "ENGINEERING",
        "title": "Blank or disconnect every pipe",
        "title_ar": "سد أو افصل كل ماسورة",
        "description": "A closed valve is not enough. Sewers get plugs, tied and watched, upstream and downstream.",
        "description_ar": "لا يكفي محبس مغلق. وخطوط الصرف تُسد ببالونات مربوطة ومراقبة من الجهتين."
      },
      {
        "code": "CSE-05-2",
        "type": "ADMINISTRATIVE",
        "title": "Pump stations told before and during entry",
        "title_ar": "أبلغ محطات الضخ قبل الدخول وأثناءه",
        "description": "They and the control room know the names of those inside, and call before they start anything.",
        "description_ar": "هي وغرفة التحكم تعرف أسماء من في الداخل وتتصل قبل تشغيل أي شيء."
      },
      {
        "code": "CSE-05-3",
        "type": "ADMINISTRATIVE",
        "title": "No sewer entry under a dark sky",
        "title_ar": "لا دخول للصرف والسماء ملبدة",
        "description": "Whoever is inside comes out at the first rise of water or the first cold draught.",
        "description_ar": "يخرج من في الداخل عند أول ارتفاع للمياه أو أول تيار بارد."
      }
    ]
  },
  {
    "code": "CSE-06",
    "severity": 5,
    "title": "Rescuer dies as well",
    "title_ar": "موت المنقذ",
    "description": "Many of those who die in tanks and manholes went in to help.",
    "description_ar": "كثير ممن يموتون في الخزانات والبيارات دخلوا للمساعدة.",
    "controls": [
      {
        "code": "CSE-06-1",
        "type": "ENGINEERING",
        "title": "Tripod and winch over the hatch",
        "title_ar": "حامل ثلاثي وونش فوق الفتحة",
        "description": "Deeper than 1.5 m each person is clipped to it from entry to exit.",
        "description_ar": "في الأعماق فوق 1.5 م يبقى كل شخص مربوطًا به من الدخول إلى الخروج."
      },
      {
        "code": "CSE-06-2",
        "type": "ADMINISTRATIVE",
        "title": "Attendant outside who never goes in",
        "title_ar": "مراقب في الخارج لا يدخل أبدًا",
        "description": "The attendant counts people, talks to them, winches from outside and calls for help. Nothing else.",
        "description_ar": "يعدّ الأفراد ويكلمهم ويسحب بالونش من الخارج ويطلب المساعدة، ولا شيء آخر."
      },
      {
        "code": "CSE-06-3",
        "type": "ADMINISTRATIVE",
        "title": "Rescue team that practised on this space",
        "title_ar": "فريق إنقاذ تدرب على هذا المكان",
        "description": "On site with breathing sets while people are inside, since the brain lasts four minutes.",
        "description_ar": "في الموقع ومعه أجهزة تنفس ما دام أحد في الداخل، فالدماغ يتحمل أربع دقائق."
      }
    ]
  },
  {
    "code": "CSE-07",
    "severity": 5,
    "title": "Mixer or conveyor starts",
    "title_ar": "تشغيل خلاط أو سير في الداخل",
    "description": "The agitator turns with a person between its blades.",
    "description_ar": "يدور الخلاط والعامل بين أذرعه.",
    "controls": [
      {
        "code": "CSE-07-1",
        "type": "ENGINEERING",
        "title": "Each entrant's own lock on the power",
        "title_ar": "قفل كل داخل على مصدر الكهرباء",
        "description": "It comes off only after its owner is out and has signed.",
        "description_ar": "لا يُرفع القفل إلا بعد خروج صاحبه وتوقيعه."
      },
      {
        "code": "CSE-07-2",
        "type": "ENGINEERING",
        "title": "Block blades and drums that can turn",
        "title_ar": "ثبّت الأذرع والأسطوانات التي قد تدور",
        "description": "With a chain or wedge. Out of balance, they move without any power.",
        "description_ar": "بسلسلة أو خابور، فغير المتزن منها يدور دون كهرباء."
      },
      {
        "code": "CSE-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Try to start the mixer before entry",
        "title_ar": "جرّب تشغيل الخلاط قبل الدخول",
        "description": "Keep the hatch closed and let the entrants watch, before the permit is signed.",
        "description_ar": "تكون الفتحة مغلقة والداخلون يشاهدون، قبل توقيع التصريح."
      }
    ]
  },
  {
    "code": "CSE-08",
    "severity": 5,
    "title": "Stuck in a narrowing space",
    "title_ar": "الانحشار في مكان يضيق",
    "description": "Funnels and ducts let a body slide in and not out, and its own weight stops the breath.",
    "description_ar": "الأقماع والمجاري تسمح بالانزلاق إلى الداخل وليس الخروج، ووزن الجسم نفسه يوقف التنفس.",
    "controls": [
      {
        "code": "CSE-08-1",
        "type": "ENGINEERING",
        "title": "Floor or net across the cone",
        "title_ar": "أرضية أو شبكة فوق المخروط",
        "description": "Fit it through the hatch before anyone climbs in.",
        "description_ar": "ركّبها من الفتحة قبل نزول أي شخص."
      },
      {
        "code": "CSE-08-2",
        "type": "ADMINISTRATIVE",
        "title": "Try the hatch wearing the breathing set",
        "title_ar": "جرّب المرور من الفتحة بجهاز التنفس",
        "description": "If a rescuer cannot pass with it on, cut a larger opening or stay out.",
        "description_ar": "إن لم يمر المنقذ بجهازه فوسّع الفتحة أو لا تدخل."
      },
      {
        "code": "CSE-08-3",
        "type": "ADMINISTRATIVE",
        "title": "One person at a time on the ladder",
        "title_ar": "شخص واحد في كل مرة على السلم",
        "description": "The next one waits for an answer from below.",
        "description_ar": "ينتظر التالي حتى يسمع ردًا من الأسفل."
      }
    ]
  },
  {
    "code": "CSE-09",
    "severity": 5,
    "title": "Shock inside a metal vessel",
    "title_ar": "صعق داخل وعاء معدني",
    "description": "Kneeling on steel and wet with sweat, nobody survives a damaged 230 V lamp.",
    "description_ar": "من يركع على الحديد متعرقًا لا ينجو من كشاف 230 فولت تالف.",
    "controls": [
      {
        "code": "CSE-09-1",
        "type": "SUBSTITUTION",
        "title": "Air or battery tools inside metal",
        "title_ar": "أدوات هواء أو بطارية داخل المعدن",
        "description": "Headlamps replace lamps on a cable.",
        "description_ar": "كشافات الرأس تغني عن اللمبات بسلك."
      },
      {
        "code": "CSE-09-2",
        "type": "ENGINEERING",
        "title": "Lamps of 24 V or less inside metal",
        "title_ar": "إضاءة 24 فولت أو أقل داخل المعدن",
        "description": "The transformer stays outside the hatch.",
        "description_ar": "يبقى المحول خارج الفتحة."
      },
      {
        "code": "CSE-09-3",
        "type": "ENGINEERING",
        "title": "Earth-leakage breaker outside the hatch",
        "title_ar": "قاطع تسريب أرضي خارج الفتحة",
        "description": "Tried before entry, and within the attendant's reach.",
        "description_ar": "مجرَّب قبل الدخول وفي متناول المراقب."
      }
    ]
  },
  {
    "code": "CSE-10",
    "severity": 5,
    "title": "Forgotten inside",
    "title_ar": "نسيان شخص في الداخل",
    "description": "The crew closes the hatch at the end of the shift, one person short.",
    "description_ar": "يغلق الطاقم الفتحة في نهاية الوردية وينقصه شخص.",
    "controls": [
      {
        "code": "CSE-10-1",
        "type": "ENGINEERING",
        "title": "Hatch barred and locked during breaks",
        "title_ar": "الفتحة مسيّجة وعليها قفل أثناء الراحة",
        "description": "A sign keeps people from climbing in for a quick look.",
        "description_ar": "لافتة عليها تمنع النزول لنظرة سريعة."
      },
      {
        "code": "CSE-10-2",
        "type": "ADMINISTRATIVE",
        "title": "Board with the names of those inside",
        "title_ar": "لوحة بأسماء من في الداخل",
        "description": "In and out with time. The hatch is closed when the board is empty and each one has been seen.",
        "description_ar": "الدخول والخروج بالوقت. ولا تُغلق الفتحة إلا واللوحة خالية وبعد رؤية كل شخص."
      },
      {
        "code": "CSE-10-3",
        "type": "ADMINISTRATIVE",
        "title": "Call to those inside every five minutes",
        "title_ar": "نداء على من في الداخل كل خمس دقائق",
        "description": "No answer twice: alarm and winch, not a look inside.",
        "description_ar": "لا رد مرتين: الإنذار والونش، وليس النزول للنظر."
      }
    ]
  }
]$$);

select private.add_hazards('CHEMICALS', $$[
  {
    "code": "CHM-01",
    "severity": 4,
    "title": "Acid or caustic in the eyes",
    "title_ar": "حمض أو صودا كاوية في العين",
    "description": "Caustic soda blinds within a minute, and it hurts less than acid.",
    "description_ar": "الصودا الكاوية تُفقد البصر خلال دقيقة، وألمها أقل من ألم الحمض.",
    "controls": [
      {
        "code": "CHM-01-1",
        "type": "SUBSTITUTION",
        "title": "Buy cleaners ready diluted",
        "title_ar": "اشترِ المنظفات مخففة",
        "description": "No flakes or concentrate that somebody has to mix on site.",
        "description_ar": "دون قشور أو مركزات يخلطها أحدهم في الموقع."
      },
      {
        "code": "CHM-01-2",
        "type": "ENGINEERING",
        "title": "Pump corrosives instead of pouring them",
        "title_ar": "انقل المواد الأكّالة بمضخة ولا تصبها",
        "description": "With a drum pump or a tap, below the level of the face.",
        "description_ar": "بمضخة براميل أو حنفية، وتحت مستوى الوجه."
      },
      {
        "code": "CHM-01-3",
        "type": "ENGINEERING",
        "title": "Eyewash within ten seconds' walk",
        "title_ar": "دش عيون على بُعد عشر ثوانٍ",
        "description": "No door and no step on the way. Run it each week until it is clear.",
        "description_ar": "دون باب أو درجة في الطريق. شغّله كل أسبوع حتى يصفو ماؤه."
      },
      {
        "code": "CHM-01-4",
        "type": "ADMINISTRATIVE",
        "title": "Splash in the eye: rinse for 20 minutes",
        "title_ar": "رذاذ في العين: اغسلها 20 دقيقة",
        "description": "At once, lids held open, wet clothes off. The ambulance comes to the water.",
        "description_ar": "فورًا، والجفنان مفتوحان والملابس المبللة مخلوعة، والإسعاف تأتي إليك عند الماء."
      },
      {
        "code": "CHM-01-5",
        "type": "PPE",
        "title": "Sealed goggles under the face shield",
        "title_ar": "نظارة محكمة تحت واقي الوجه",
        "description": "Long gloves with the cuff turned up, apron over the boots.",
        "description_ar": "قفاز طويل حافته مقلوبة، ومريلة فوق الحذاء."
      }
    ]
  },
  {
    "code": "CHM-02",
    "severity": 5,
    "title": "Two chemicals react in the store",
    "title_ar": "تفاعل مادتين في المخزن",
    "description": "A leak of acid into oxidiser or cyanide makes fire or poison gas with nobody near.",
    "description_ar": "تسرب حمض على مؤكسد أو سيانيد يصنع حريقًا أو غازًا سامًا دون أن يقترب أحد.",
    "controls": [
      {
        "code": "CHM-02-1",
        "type": "ENGINEERING",
        "title": "Separate rooms or bunds for each class",
        "title_ar": "غرف أو أحواض منفصلة لكل فئة",
        "description": "Acids from bases, oxidisers from everything that burns. One shared bund is no separation.",
        "description_ar": "الأحماض عن القلويات، والمؤكسدات عن كل ما يحترق. والحوض المشترك ليس فصلًا."
      },
      {
        "code": "CHM-02-2",
        "type": "ADMINISTRATIVE",
        "title": "Check each pair before storing it together",
        "title_ar": "افحص كل مادتين قبل تخزينهما معًا",
        "description": "With this task's storage check, and sections 7 and 10 of both safety data sheets.",
        "description_ar": "بفحص التخزين في هذه المهمة، والقسمين 7 و10 من صحيفتي بيانات السلامة."
      },
      {
        "code": "CHM-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Liquids on low shelves",
        "title_ar": "السوائل على الأرفف السفلية",
        "description": "Heavy drums on the floor, nothing above eye level and nothing over a drain.",
        "description_ar": "البراميل الثقيلة على الأرض، ولا شيء فوق مستوى العين ولا فوق فتحة صرف."
      }
    ]
  },
  {
    "code": "CHM-03",
    "severity": 5,
    "title": "Poison gas from mixed cleaners",
    "title_ar": "غاز سام من خلط المنظفات",
    "description": "Bleach with acid or drain cleaner gives chlorine. Toilets and pool rooms are where it kills.",
    "description_ar": "الكلور مع حمض أو مسلّك مواسير يعطي غازًا قاتلًا، وغالبًا في الحمامات وغرف المسابح.",
    "controls": [
      {
        "code": "CHM-03-1",
        "type": "SUBSTITUTION",
        "title": "One cleaner for each job",
        "title_ar": "منظف واحد لكل عمل",
        "description": "Give the crew a single product, and lock the other away.",
        "description_ar": "سلّم الطاقم منتجًا واحدًا واحفظ الآخر مقفولًا."
      },
      {
        "code": "CHM-03-2",
        "type": "ENGINEERING",
        "title": "Different couplings for pool chemicals",
        "title_ar": "وصلات مختلفة لكيماويات المسابح",
        "description": "The tanker driver then cannot fill acid into the chlorine tank.",
        "description_ar": "فلا يستطيع سائق الصهريج ضخ الحمض في خزان الكلور."
      },
      {
        "code": "CHM-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Smell of chlorine: out and upwind",
        "title_ar": "رائحة كلور: اخرج عكس الريح",
        "description": "Leave the door open and call the fire brigade. Whoever coughs is carried to hospital and does not walk around.",
        "description_ar": "اترك الباب مفتوحًا واتصل بالإطفاء. ومن يسعل يُنقل إلى المستشفى ولا يُجهد نفسه."
      }
    ]
  },
  {
    "code": "CHM-04",
    "severity": 5,
    "title": "Drinking from the wrong bottle",
    "title_ar": "الشرب من زجاجة خاطئة",
    "description": "Thinner or caustic in a water bottle is swallowed before anyone smells it.",
    "description_ar": "التنر أو الصودا في زجاجة مياه يُبتلع قبل أن يشمه أحد.",
    "controls": [
      {
        "code": "CHM-04-1",
        "type": "ELIMINATION",
        "title": "No chemicals in drink bottles",
        "title_ar": "لا كيماويات في زجاجات الشرب",
        "description": "Whoever finds one empties nothing, shows it to the supervisor and asks whose it is.",
        "description_ar": "من يجد واحدة لا يفرغها، بل يريها للمشرف ويسأل عن صاحبها."
      },
      {
        "code": "CHM-04-2",
        "type": "ENGINEERING",
        "title": "Small labelled cans in the store",
        "title_ar": "عبوات صغيرة بملصقات في المخزن",
        "description": "With name and danger sign in the languages of the crew. Then nobody needs a bottle.",
        "description_ar": "عليها الاسم وعلامة الخطر بلغات الطاقم، فلا يحتاج أحد إلى زجاجة."
      },
      {
        "code": "CHM-04-3",
        "type": "ADMINISTRATIVE",
        "title": "Chemical swallowed: no vomiting",
        "title_ar": "ابتلع مادة كيميائية: لا تجعله يتقيأ",
        "description": "Rinse the mouth, call the poison centre, and take the container along to hospital.",
        "description_ar": "اغسل الفم واتصل بمركز السموم، وخذ العبوة معك إلى المستشفى."
      }
    ]
  },
  {
    "code": "CHM-05",
    "severity": 4,
    "title": "Water on the wrong chemical",
    "title_ar": "ماء على المادة الخطأ",
    "description": "Water poured into acid boils up into the face, and quicklime or carbide gets burning hot when wet.",
    "description_ar": "الماء المصبوب على الحمض يغلي في الوجه، والجير الحي والكربيد يسخنان بشدة إذا ابتلا.",
    "controls": [
      {
        "code": "CHM-05-1",
        "type": "ENGINEERING",
        "title": "Dry store for what reacts with water",
        "title_ar": "مخزن جاف للمواد التي تتفاعل مع الماء",
        "description": "On pallets above flood level, under a roof without leaks, with no tap or sprinkler.",
        "description_ar": "على طبالي أعلى من منسوب المياه، تحت سقف لا يسرّب، دون حنفية أو رشاش."
      },
      {
        "code": "CHM-05-2",
        "type": "ADMINISTRATIVE",
        "title": "Acid into water, never water into acid",
        "title_ar": "الحمض إلى الماء وليس الماء إلى الحمض",
        "description": "Slowly, while stirring. Stop when the bucket gets warm.",
        "description_ar": "ببطء ومع التقليب. وتوقف إذا سخن الجردل."
      },
      {
        "code": "CHM-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Sand or dry powder at the store door",
        "title_ar": "رمل أو بودرة جافة عند باب المخزن",
        "description": "A sign on the door tells the fire brigade: no water.",
        "description_ar": "لافتة على الباب تقول للإطفاء: ممنوع الماء."
      }
    ]
  },
  {
    "code": "CHM-06",
    "severity": 5,
    "title": "Pickling paste eats through to the bone",
    "title_ar": "معجون تنظيف الاستانلس يصل إلى العظم",
    "description": "Hydrofluoric acid hardly hurts at first. A burn as big as a hand can stop the heart.",
    "description_ar": "حمض الهيدروفلوريك لا يؤلم في البداية، وحرق بحجم الكف قد يوقف القلب.",
    "controls": [
      {
        "code": "CHM-06-1",
        "type": "SUBSTITUTION",
        "title": "Clean stainless welds without acid paste",
        "title_ar": "نظّف لحام الاستانلس دون معجون حمضي",
        "description": "Brushes and weld-cleaning machines do the same job.",
        "description_ar": "الفرش وأجهزة تنظيف اللحام تؤدي العمل نفسه."
      },
      {
        "code": "CHM-06-2",
        "type": "ADMINISTRATIVE",
        "title": "Calcium gluconate gel beside the work",
        "title_ar": "جل جلوكونات الكالسيوم بجوار العمل",
        "description": "Rinse for five minutes, rub in the gel without a break, and go to hospital, also for a small spot.",
        "description_ar": "اغسل خمس دقائق، وادهن الجل دون توقف، واذهب إلى المستشفى حتى لو كانت البقعة صغيرة."
      },
      {
        "code": "CHM-06-3",
        "type": "PPE",
        "title": "Neoprene gloves, changed every hour",
        "title_ar": "قفاز نيوبرين يُستبدل كل ساعة",
        "description": "Thin disposable gloves let it through.",
        "description_ar": "القفاز الرقيق يسمح بمروره."
      }
    ]
  },
  {
    "code": "CHM-07",
    "severity": 4,
    "title": "Breathing vapour, spray or powder",
    "title_ar": "استنشاق أبخرة أو رذاذ أو بودرة",
    "description": "Two-part paint and foam can give lifelong asthma after one good breath.",
    "description_ar": "الدهانات والفوم من مكونين قد تسبب ربوًا مدى الحياة من نفس واحد.",
    "controls": [
      {
        "code": "CHM-07-1",
        "type": "SUBSTITUTION",
        "title": "Brush or roll instead of spraying",
        "title_ar": "فرشاة أو رول بدل الرش",
        "description": "Less in the air means less in the lungs.",
        "description_ar": "كلما قل الرذاذ في الهواء قل في الرئة."
      },
      {
        "code": "CHM-07-2",
        "type": "ENGINEERING",
        "title": "Draw vapour away from the face",
        "title_ar": "اسحب الأبخرة بعيدًا عن الوجه",
        "description": "Fan behind the work, fresh air from behind the worker.",
        "description_ar": "الشفاط خلف الشغلة والهواء النقي من خلف العامل."
      },
      {
        "code": "CHM-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Others stay out until it has dried",
        "title_ar": "الآخرون خارج المكان حتى يجف",
        "description": "Close the area for the hours that the data sheet names.",
        "description_ar": "أغلق المنطقة للساعات المذكورة في صحيفة البيانات."
      },
      {
        "code": "CHM-07-4",
        "type": "PPE",
        "title": "Mask with the filter that the sheet names",
        "title_ar": "قناع بالفلتر المذكور في صحيفة البيانات",
        "description": "On a shaved face, changed each shift. Isocyanates need an air-fed hood.",
        "description_ar": "على وجه حليق ويُستبدل كل وردية. ومواد الإيزوسيانات تحتاج إلى قناع مغذى بالهواء."
      }
    ]
  },
  {
    "code": "CHM-08",
    "severity": 4,
    "title": "Drum leaks or is dropped",
    "title_ar": "تسرب برميل أو سقوطه",
    "description": "Helpers run in with sawdust, slip and lie in it.",
    "description_ar": "يجري العمال إليه بالنشارة فينزلقون ويسقطون فيه.",
    "controls": [
      {
        "code": "CHM-08-1",
        "type": "ENGINEERING",
        "title": "Bund for 110% of the largest drum",
        "title_ar": "حوض يسع 110% من أكبر برميل",
        "description": "Move drums with a clamp on the forklift, and cover the drains on the way.",
        "description_ar": "انقل البراميل برافعة شوكية لها كماشة، وغطِّ فتحات الصرف في الطريق."
      },
      {
        "code": "CHM-08-2",
        "type": "ADMINISTRATIVE",
        "title": "Spill: back off, upwind, read the label",
        "title_ar": "انسكاب: ابتعد عكس الريح واقرأ الملصق",
        "description": "From a distance, with a phone camera if need be. Then decide whether this crew can deal with it.",
        "description_ar": "من بعيد وبكاميرا الهاتف إن لزم، ثم قرر إن كان الطاقم يستطيع التعامل معه."
      },
      {
        "code": "CHM-08-3",
        "type": "ADMINISTRATIVE",
        "title": "Spill kit made for the product",
        "title_ar": "معدات انسكاب مناسبة للمادة",
        "description": "Sawdust and rags catch fire with oxidisers. Use sand or the maker's absorbent.",
        "description_ar": "النشارة والخرق تشتعل مع المؤكسدات. استعمل الرمل أو المادة الماصة التي تحددها الشركة."
      }
    ]
  },
  {
    "code": "CHM-09",
    "severity": 5,
    "title": "Catches fire by itself",
    "title_ar": "اشتعال ذاتي",
    "description": "Rags with linseed oil, wet metal powder and some catalysts burn hours after the crew has left.",
    "description_ar": "خرق زيت الكتان وبودرة المعادن المبتلة وبعض المواد المحفزة تشتعل بعد انصراف الطاقم بساعات.",
    "controls": [
      {
        "code": "CHM-09-1",
        "type": "ENGINEERING",
        "title": "Oily rags in a metal bin with a lid",
        "title_ar": "خرق الزيت في صندوق معدني بغطاء",
        "description": "Emptied daily. Until they leave the site the rags lie in water.",
        "description_ar": "يُفرغ يوميًا، وتبقى الخرق في الماء حتى تخرج من الموقع."
      },
      {
        "code": "CHM-09-2",
        "type": "ADMINISTRATIVE",
        "title": "Keep pyrophorics under their liquid",
        "title_ar": "احفظ المواد ذاتية الاشتعال تحت سائلها",
        "description": "Look at the level each week. Far from anything flammable.",
        "description_ar": "راجع المستوى كل أسبوع، وبعيدًا عن أي مادة قابلة للاشتعال."
      },
      {
        "code": "CHM-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Check the store for heat before locking up",
        "title_ar": "تفقد حرارة المخزن قبل قفله",
        "description": "A warm drum or a sharp smell means alarm now, not tomorrow.",
        "description_ar": "برميل دافئ أو رائحة حادة يعني الإنذار الآن وليس غدًا."
      }
    ]
  }
]$$);

select private.add_hazards('SILICA_DUST', $$[
  {
    "code": "SIL-01",
    "severity": 5,
    "title": "Dry cutting of concrete or stone",
    "title_ar": "قطع الخرسانة أو الحجر جافًا",
    "description": "A dry saw passes the dust limit for the whole day within minutes. Silicosis has no cure.",
    "description_ar": "المنشار الجاف يتجاوز حد الغبار لليوم كله خلال دقائق. والتليف السيليسي لا علاج له.",
    "controls": [
      {
        "code": "SIL-01-1",
        "type": "ELIMINATION",
        "title": "Order stone and blocks cut to size",
        "title_ar": "اطلب الحجر والطوب مقطوعًا بالمقاس",
        "description": "From a yard with wet saws.",
        "description_ar": "من ورشة بمناشير مائية."
      },
      {
        "code": "SIL-01-2",
        "type": "SUBSTITUTION",
        "title": "Split blocks and tiles instead of sawing",
        "title_ar": "افلق الطوب والبلاط بدل نشره",
        "description": "Splitters and score-and-snap cutters make hardly any dust.",
        "description_ar": "أدوات الفلق والحز والكسر تكاد لا تُخرج غبارًا."
      },
      {
        "code": "SIL-01-3",
        "type": "ENGINEERING",
        "title": "Water on the blade before it turns",
        "title_ar": "ماء على القرص قبل أن يدور",
        "description": "A steady flow from tank or mains. No visible dust, and no cutting when the tank is empty.",
        "description_ar": "تدفق ثابت من خزان أو حنفية. لا غبار ظاهر، ولا قطع إذا فرغ الخزان."
      }
    ]
  },
  {
    "code": "SIL-02",
    "severity": 5,
    "title": "Grinding walls, floors and joints",
    "title_ar": "جلخ الحوائط والأرضيات والعراميس",
    "description": "The cloud stands in front of the mouth, and nobody sees across the room.",
    "description_ar": "السحابة أمام الفم مباشرة، ولا أحد يرى آخر الغرفة.",
    "controls": [
      {
        "code": "SIL-02-1",
        "type": "ENGINEERING",
        "title": "Shroud and vacuum on the grinder",
        "title_ar": "غطاء شفط ومكنسة على الجلاخة",
        "description": "Fine-dust filter, strong enough for the disc, and hose and bag checked each morning.",
        "description_ar": "بفلتر للغبار الدقيق وقوة تناسب القرص، مع فحص الخرطوم والكيس كل صباح."
      },
      {
        "code": "SIL-02-2",
        "type": "ADMINISTRATIVE",
        "title": "Keep the grinder's shroud flat on the wall",
        "title_ar": "أبقِ غطاء الشفط ملاصقًا للحائط",
        "description": "Pull toward the closed side. At edges and corners most of the dust escapes.",
        "description_ar": "اسحب نحو الجهة المغلقة، فمعظم الغبار يهرب عند الحواف والأركان."
      },
      {
        "code": "SIL-02-3",
        "type": "PPE",
        "title": "Half-mask at least while grinding",
        "title_ar": "نصف قناع على الأقل أثناء الجلخ",
        "description": "Overhead grinding needs a powered hood. Goggles do not seal with a paper mask.",
        "description_ar": "الجلخ فوق الرأس يحتاج إلى غطاء رأس بمروحة، فالنظارة لا تحكم مع الكمامة الورقية."
      }
    ]
  },
  {
    "code": "SIL-03",
    "severity": 5,
    "title": "Breaking and drilling rock or concrete",
    "title_ar": "تكسير وثقب الصخر أو الخرسانة",
    "description": "Breakers and rock drills throw dust up at breathing height.",
    "description_ar": "الكسارات وحفارات الصخر تدفع الغبار إلى مستوى التنفس.",
    "controls": [
      {
        "code": "SIL-03-1",
        "type": "SUBSTITUTION",
        "title": "Breaker on a machine with a closed cab",
        "title_ar": "كسارة على حفار بكابينة مغلقة",
        "description": "Filter clean, and water sprayed at the point.",
        "description_ar": "الفلتر نظيف، والمياه تُرش عند نقطة التكسير."
      },
      {
        "code": "SIL-03-2",
        "type": "ENGINEERING",
        "title": "Spray or suction at the drill tip",
        "title_ar": "رش أو شفط عند سن الحفر",
        "description": "Two nozzles on the breaker, a dust cup on the drill.",
        "description_ar": "فوهتان على الكسارة، وكوب غبار على الشنيور."
      },
      {
        "code": "SIL-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Break concrete from the upwind side",
        "title_ar": "كسّر الخرسانة والريح في ظهرك",
        "description": "Plan the direction of work by the wind of the day, and change places.",
        "description_ar": "خطط اتجاه العمل حسب ريح اليوم وبدّلوا الأدوار."
      }
    ]
  },
  {
    "code": "SIL-04",
    "severity": 5,
    "title": "Dry sweeping and blowing down",
    "title_ar": "الكنس الجاف والنفخ بالهواء",
    "description": "The dust that had settled goes into the lungs of the helper, who wears no mask.",
    "description_ar": "الغبار الذي استقر يدخل رئة المساعد الذي لا يلبس كمامة.",
    "controls": [
      {
        "code": "SIL-04-1",
        "type": "ENGINEERING",
        "title": "Vacuum cleaner with a fine-dust filter",
        "title_ar": "مكنسة شفط بفلتر للغبار الدقيق",
        "description": "Hire it with the grinder. Household vacuums blow the finest part back out.",
        "description_ar": "استأجرها مع الجلاخة، فالمكنسة المنزلية تعيد أدق الغبار إلى الهواء."
      },
      {
        "code": "SIL-04-2",
        "type": "ADMINISTRATIVE",
        "title": "Wet dust down, then scrape it up",
        "title_ar": "بلل الغبار ثم اجمعه",
        "description": "Clean up each shift, before slurry dries and wheels grind it to powder.",
        "description_ar": "نظّف كل وردية قبل أن تجف الروبة وتطحنها العجلات."
      },
      {
        "code": "SIL-04-3",
        "type": "ADMINISTRATIVE",
        "title": "No compressed air for cleaning dust",
        "title_ar": "لا هواء مضغوط لتنظيف الغبار",
        "description": "Not for floors, clothes or filters. Lock the air guns away.",
        "description_ar": "لا للأرضيات ولا للملابس ولا للفلاتر. اسحب مسدسات النفخ."
      }
    ]
  },
  {
    "code": "SIL-05",
    "severity": 5,
    "title": "Dust reaches people nearby",
    "title_ar": "وصول الغبار إلى الآخرين",
    "description": "Electricians and painters on the same floor breathe it all day without a mask.",
    "description_ar": "الكهربائيون والنقاشون في الدور نفسه يتنفسونه طول اليوم دون كمامة.",
    "controls": [
      {
        "code": "SIL-05-1",
        "type": "ENGINEERING",
        "title": "Sheet off the dusty room, fan outward",
        "title_ar": "اعزل غرفة الغبار بستائر وشفاط للخارج",
        "description": "The exhaust ends away from doors, intakes and the street.",
        "description_ar": "مخرج الشفاط بعيد عن الأبواب وفتحات التكييف والشارع."
      },
      {
        "code": "SIL-05-2",
        "type": "ADMINISTRATIVE",
        "title": "Cut and grind when the floor is empty",
        "title_ar": "اقطع واجلخ والدور خالٍ",
        "description": "Give dusty work its own hours in the daily plan.",
        "description_ar": "خصص للأعمال المتربة ساعات في خطة اليوم."
      },
      {
        "code": "SIL-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Sign and barrier where masks begin",
        "title_ar": "لافتة وحاجز حيث تبدأ الكمامات",
        "description": "Whoever must pass gets one at the barrier.",
        "description_ar": "من يضطر إلى المرور يأخذ واحدة عند الحاجز."
      }
    ]
  },
  {
    "code": "SIL-06",
    "severity": 5,
    "title": "Sandblasting",
    "title_ar": "السفع بالرمل",
    "description": "Blasting with sand has killed people after less than two years of work.",
    "description_ar": "السفع بالرمل قتل عمالًا خلال أقل من سنتين من العمل.",
    "controls": [
      {
        "code": "SIL-06-1",
        "type": "ELIMINATION",
        "title": "No sand as blasting grit",
        "title_ar": "لا رمل في ماكينة السفع",
        "description": "Use garnet, steel grit or water. Turn sand away at the gate.",
        "description_ar": "استعمل الجارنت أو حبيبات الصلب أو الماء، وأعد الرمل من البوابة."
      },
      {
        "code": "SIL-06-2",
        "type": "ENGINEERING",
        "title": "Blasting tent or cabin with suction",
        "title_ar": "خيمة أو غرفة سفع بشفط",
        "description": "Old concrete and paint give off silica and lead whatever you blast with.",
        "description_ar": "الخرسانة والدهانات القديمة تُخرج سيليكا ورصاصًا مهما كانت مادة السفع."
      },
      {
        "code": "SIL-06-3",
        "type": "PPE",
        "title": "Air-fed helmet, for the helper as well",
        "title_ar": "خوذة مغذاة بالهواء وللمساعد أيضًا",
        "description": "Clean air from a tested compressor, with an alarm for exhaust gas.",
        "description_ar": "هواء نظيف من ضاغط مختبر وعليه إنذار للعادم."
      }
    ]
  },
  {
    "code": "SIL-07",
    "severity": 5,
    "title": "Mask that lets dust in",
    "title_ar": "كمامة تسمح بدخول الغبار",
    "description": "A beard or the wrong size lets the cloud in, and the wearer feels safe.",
    "description_ar": "اللحية أو المقاس الخطأ يُدخل الغبار، والعامل يظن نفسه محميًا.",
    "controls": [
      {
        "code": "SIL-07-1",
        "type": "ADMINISTRATIVE",
        "title": "Fit test of the mask on each face",
        "title_ar": "اختبار إحكام الكمامة على كل وجه",
        "description": "With the model that will be worn. Note size and date on the person's card.",
        "description_ar": "بالطراز الذي سيلبسه، مع كتابة المقاس والتاريخ في بطاقته."
      },
      {
        "code": "SIL-07-2",
        "type": "PPE",
        "title": "Shaved face, or a powered hood",
        "title_ar": "وجه حليق أو غطاء رأس بمروحة",
        "description": "Powered hoods do not need to seal on skin, and are cooler in summer.",
        "description_ar": "غطاء الرأس بمروحة لا يحتاج إلى ملامسة الجلد، وهو أبرد صيفًا."
      },
      {
        "code": "SIL-07-3",
        "type": "PPE",
        "title": "New filter when breathing gets heavy",
        "title_ar": "فلتر جديد إذا ثقل التنفس",
        "description": "Store masks in a closed box, not on the nail beside the saw.",
        "description_ar": "احفظ الكمامات في علبة مغلقة وليس على مسمار بجوار المنشار."
      }
    ]
  },
  {
    "code": "SIL-08",
    "severity": 4,
    "title": "Dust carried home",
    "title_ar": "نقل الغبار إلى البيت",
    "description": "Families have fallen ill from work clothes shaken out at home.",
    "description_ar": "أسر مرضت من نفض ملابس العمل في البيت.",
    "controls": [
      {
        "code": "SIL-08-1",
        "type": "ENGINEERING",
        "title": "Two lockers each, and a place to wash",
        "title_ar": "خزانتان لكل عامل ومكان للاغتسال",
        "description": "Dusty clothes stay on site and are washed there.",
        "description_ar": "الملابس المتربة تبقى في الموقع وتُغسل فيه."
      },
      {
        "code": "SIL-08-2",
        "type": "ADMINISTRATIVE",
        "title": "Vacuum overalls before taking the mask off",
        "title_ar": "اشفط الأفرول قبل خلع الكمامة",
        "description": "Wash hands and face before eating.",
        "description_ar": "اغسل اليدين والوجه قبل الأكل."
      },
      {
        "code": "SIL-08-3",
        "type": "ADMINISTRATIVE",
        "title": "No meals in the cutting area",
        "title_ar": "لا طعام في منطقة القطع",
        "description": "Water stands in closed bottles outside the barrier.",
        "description_ar": "المياه في زجاجات مغلقة خارج الحاجز."
      }
    ]
  },
  {
    "code": "SIL-09",
    "severity": 5,
    "title": "Nobody knows how much they breathe",
    "title_ar": "لا أحد يعرف مقدار ما يستنشقونه",
    "description": "The harmful part is invisible, and the first cough comes ten years later.",
    "description_ar": "الجزء الضار لا يُرى، وأول سعال يأتي بعد عشر سنوات.",
    "controls": [
      {
        "code": "SIL-09-1",
        "type": "ENGINEERING",
        "title": "Tool, water, suction and mask as planned",
        "title_ar": "العدة والماء والشفط والكمامة حسب الخطة",
        "description": "The written plan names them for each task, and the competent person who checks them.",
        "description_ar": "الخطة المكتوبة تحددها لكل عمل، ومعها الشخص المختص الذي يراجعها."
      },
      {
        "code": "SIL-09-2",
        "type": "ADMINISTRATIVE",
        "title": "Measure dust at the collar for a full shift",
        "title_ar": "قِس الغبار عند الياقة وردية كاملة",
        "description": "Wherever the plan is not fully in place. Above the exposure limit change the method, from the action level measure again.",
        "description_ar": "حيثما لم يُطبق ما في الخطة كاملًا. فوق حد التعرض غيّر الطريقة، ومن مستوى الإجراء أعد القياس."
      },
      {
        "code": "SIL-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Chest X-ray and lung test for mask wearers",
        "title_ar": "أشعة واختبار رئة لمن يلبس الكمامة",
        "description": "For 30 days a year or more in this dust: at the start, then every three years.",
        "description_ar": "لمن يلبسها 30 يومًا في السنة أو أكثر: في البداية ثم كل ثلاث سنوات."
      }
    ]
  }
]$$);

select private.add_hazards('NOISE', $$[
  {
    "code": "NOI-01",
    "severity": 4,
    "title": "Hearing lost to daily noise",
    "title_ar": "فقد السمع من ضوضاء كل يوم",
    "description": "It goes without pain and does not come back. No operation and no hearing aid restores it.",
    "description_ar": "يذهب السمع دون ألم ولا يعود، ولا تعيده عملية ولا سماعة طبية.",
    "controls": [
      {
        "code": "NOI-01-1",
        "type": "ELIMINATION",
        "title": "Do the loud part away from the site",
        "title_ar": "نفّذ الجزء الصاخب بعيدًا عن الموقع",
        "description": "Cut, punch and break in a yard, and bring finished pieces.",
        "description_ar": "القص والتخريم والتكسير في ورشة، ثم أحضر القطع جاهزة."
      },
      {
        "code": "NOI-01-2",
        "type": "SUBSTITUTION",
        "title": "Hire the quieter machine",
        "title_ar": "استأجر الآلة الأهدأ",
        "description": "Compare the dB on the plates: three less is half the sound energy.",
        "description_ar": "قارن لوحة الديسيبل، فثلاثة أقل تعني نصف طاقة الصوت."
      },
      {
        "code": "NOI-01-3",
        "type": "ENGINEERING",
        "title": "Engine panels shut, silencer on",
        "title_ar": "أغطية المحرك مغلقة وكاتم الصوت مركب",
        "description": "A missing exhaust on a compressor or generator is a defect like a missing brake.",
        "description_ar": "الشكمان الناقص في ضاغط أو مولد عيب مثل الفرامل الناقصة."
      },
      {
        "code": "NOI-01-4",
        "type": "ADMINISTRATIVE",
        "title": "Limit the hours by the sound level",
        "title_ar": "حدد الساعات حسب مستوى الصوت",
        "description": "One of these is a whole day's noise: 8 h at 90 dBA, or 2 h at 100 dBA, or 15 minutes at 115 dBA.",
        "description_ar": "واحد فقط من هذه هو ضوضاء اليوم كله: 8 ساعات عند 90 ديسيبل، أو ساعتان عند 100، أو 15 دقيقة عند 115."
      }
    ]
  },
  {
    "code": "NOI-02",
    "severity": 4,
    "title": "One blow too loud",
    "title_ar": "ضربة صوت واحدة",
    "description": "A pile hammer, a nail gun beside the ear or a blast damages hearing in a single moment.",
    "description_ar": "مطرقة الخوازيق أو مسدس المسامير بجوار الأذن أو التفجير يتلف السمع في لحظة.",
    "controls": [
      {
        "code": "NOI-02-1",
        "type": "SUBSTITUTION",
        "title": "Press or drill piles instead of hammering",
        "title_ar": "اكبس الخوازيق أو اثقبها بدل الطرق",
        "description": "Tighten bolts with a hydraulic wrench instead of the impact gun.",
        "description_ar": "اربط المسامير بمفتاح هيدروليكي بدل مفتاح الدق."
      },
      {
        "code": "NOI-02-2",
        "type": "ENGINEERING",
        "title": "Fresh cushion between hammer and pile",
        "title_ar": "وسادة سليمة بين المطرقة والخازوق",
        "description": "A worn one is heard across the site.",
        "description_ar": "الوسادة البالية تُسمع في الموقع كله."
      },
      {
        "code": "NOI-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Nobody where the peak passes 140 dB",
        "title_ar": "لا أحد حيث تتجاوز الذروة 140 ديسيبل",
        "description": "Measure it once, mark the circle, and sound a horn before the first blow.",
        "description_ar": "قِسها مرة وعلّم الدائرة، وأطلق البوق قبل أول ضربة."
      }
    ]
  },
  {
    "code": "NOI-03",
    "severity": 5,
    "title": "Warning not heard",
    "title_ar": "عدم سماع التحذير",
    "description": "Whoever runs the breaker hears neither the reversing truck nor the shout.",
    "description_ar": "عامل الكسارة لا يسمع الشاحنة التي ترجع ولا الصراخ.",
    "controls": [
      {
        "code": "NOI-03-1",
        "type": "ENGINEERING",
        "title": "Flashing lamps beside sirens and alarms",
        "title_ar": "أضواء وامضة مع الصفارات والإنذارات",
        "description": "For fire, cranes and reversing machines in loud areas.",
        "description_ar": "للحريق والأوناش والمعدات التي ترجع في المناطق الصاخبة."
      },
      {
        "code": "NOI-03-2",
        "type": "ENGINEERING",
        "title": "Barriers between breaker and traffic",
        "title_ar": "حواجز بين الكسارة والمركبات",
        "description": "Whoever cannot hear must not depend on hearing.",
        "description_ar": "من لا يسمع يجب ألا يعتمد على سمعه."
      },
      {
        "code": "NOI-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Colleague who watches the breaker's back",
        "title_ar": "زميل يراقب ظهر عامل الكسارة",
        "description": "A hand sign from the front warns whoever cannot hear.",
        "description_ar": "إشارة يد من الأمام تنبه من لا يسمع."
      },
      {
        "code": "NOI-03-4",
        "type": "PPE",
        "title": "Ear protection no stronger than needed",
        "title_ar": "واقي أذن ليس أقوى من اللازم",
        "description": "Choose plugs that leave about 75 to 80 dB at the ear, or headsets with a radio.",
        "description_ar": "اختر سدادات تُبقي نحو 75 إلى 80 ديسيبل عند الأذن، أو سماعات بها لاسلكي."
      }
    ]
  },
  {
    "code": "NOI-04",
    "severity": 4,
    "title": "Ear protection that does not protect",
    "title_ar": "واقيات أذن لا تحمي",
    "description": "Plugs half in, muffs over a cap or plain cotton leave the ear open, and the wearer feels safe.",
    "description_ar": "سدادة نصف داخلة أو سماعة فوق طاقية أو قطن عادي تترك الأذن مكشوفة، ومن يلبسها يظن نفسه محميًا.",
    "controls": [
      {
        "code": "NOI-04-1",
        "type": "ADMINISTRATIVE",
        "title": "Fit ear protection to each person",
        "title_ar": "اضبط واقي الأذن لكل شخص على حدة",
        "description": "Roll, pull the ear up, push in, hold for 30 seconds. A competent person looks at both ears.",
        "description_ar": "لف السدادة، واسحب الأذن لأعلى، وأدخلها واضغط 30 ثانية. ويراجع شخص مختص الأذنين."
      },
      {
        "code": "NOI-04-2",
        "type": "ADMINISTRATIVE",
        "title": "Ear protection on before the noise starts",
        "title_ar": "البس واقي الأذن قبل بدء الضوضاء",
        "description": "Take it off only after the noise. Ten minutes without it in an hour lose most of the protection.",
        "description_ar": "لا تخلعه إلا بعد توقفها. عشر دقائق دونه في الساعة تضيع معظم الحماية."
      },
      {
        "code": "NOI-04-3",
        "type": "PPE",
        "title": "Plugs and muffs to choose from at the gate",
        "title_ar": "سدادات وسماعات للاختيار عند المدخل",
        "description": "Dry and free. Above 105 dBA both together.",
        "description_ar": "جافة ومجانية. وفوق 105 ديسيبل الاثنان معًا."
      }
    ]
  },
  {
    "code": "NOI-05",
    "severity": 4,
    "title": "Others in the noise",
    "title_ar": "ضوضاء تصيب الآخرين",
    "description": "Whoever runs the breaker wears muffs. The tilers beside it do not.",
    "description_ar": "عامل الكسارة يلبس سماعة، ومن يركبون البلاط بجواره لا يلبسونها.",
    "controls": [
      {
        "code": "NOI-05-1",
        "type": "ENGINEERING",
        "title": "Noise screen close to the source",
        "title_ar": "ساتر صوت قريب من المصدر",
        "description": "Heavy mats on a fence, taller than the machine and without gaps below.",
        "description_ar": "فرشات ثقيلة على سور أعلى من الآلة ودون فراغ من الأسفل."
      },
      {
        "code": "NOI-05-2",
        "type": "ADMINISTRATIVE",
        "title": "Loud hours without other trades",
        "title_ar": "ساعات صاخبة دون أعمال أخرى",
        "description": "Set them in the daily plan, and tell the neighbours.",
        "description_ar": "حددها في خطة اليوم وأبلغ الجيران."
      },
      {
        "code": "NOI-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Noise signs where you must raise your voice",
        "title_ar": "لافتات ضوضاء حيث تضطر إلى رفع صوتك",
        "description": "If you have to shout at an arm's length, protection starts here.",
        "description_ar": "إذا اضطررت إلى الصراخ على بُعد ذراع فالحماية تبدأ من هنا."
      }
    ]
  },
  {
    "code": "NOI-06",
    "severity": 4,
    "title": "Noise in closed rooms and tanks",
    "title_ar": "الضوضاء في الغرف المغلقة والخزانات",
    "description": "Bare walls throw the sound back. The same grinder is several times louder than outside.",
    "description_ar": "الجدران العارية ترد الصوت، فالجلاخة نفسها أعلى بأضعاف من الخارج.",
    "controls": [
      {
        "code": "NOI-06-1",
        "type": "ENGINEERING",
        "title": "Compressor and generator stay outside",
        "title_ar": "الضاغط والمولد يبقيان في الخارج",
        "description": "Only hose and cable come in.",
        "description_ar": "لا يدخل إلا الخرطوم والكابل."
      },
      {
        "code": "NOI-06-2",
        "type": "ENGINEERING",
        "title": "Sandbags on steel that rings",
        "title_ar": "أكياس رمل على الصاج الذي يرن",
        "description": "Magnets do as well. Hang mats on bare walls.",
        "description_ar": "المغناطيس يكفي أيضًا. علّق فرشات على الجدران العارية."
      },
      {
        "code": "NOI-06-3",
        "type": "ADMINISTRATIVE",
        "title": "Measure noise inside the room",
        "title_ar": "قِس الضوضاء داخل الغرفة",
        "description": "At the door the reading is too low. Count the hours by the one from inside.",
        "description_ar": "القراءة عند الباب أقل من الحقيقة. احسب الساعات بقراءة الداخل."
      }
    ]
  },
  {
    "code": "NOI-07",
    "severity": 5,
    "title": "Air blown off beside the head",
    "title_ar": "تنفيس هواء بجوار الرأس",
    "description": "A safety valve or blow-down beside the walkway reaches 120 dB and startles people on ladders.",
    "description_ar": "صمام أمان أو تنفيس بجوار الممر يصل إلى 120 ديسيبل ويُفزع من على السلالم.",
    "controls": [
      {
        "code": "NOI-07-1",
        "type": "ENGINEERING",
        "title": "Silencer on every air vent",
        "title_ar": "كاتم صوت على كل تنفيس هواء",
        "description": "Pointing up, away from ladders and walkways.",
        "description_ar": "موجه إلى أعلى بعيدًا عن السلالم والممرات."
      },
      {
        "code": "NOI-07-2",
        "type": "ENGINEERING",
        "title": "Quiet nozzles for blowing",
        "title_ar": "فوهات نفخ هادئة",
        "description": "An open pipe end is far louder.",
        "description_ar": "طرف الماسورة المفتوح أعلى صوتًا بكثير."
      },
      {
        "code": "NOI-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Warn by horn and radio before venting",
        "title_ar": "نبّه بالبوق واللاسلكي قبل التنفيس",
        "description": "Wait until the area is clear.",
        "description_ar": "انتظر حتى تخلو المنطقة."
      }
    ]
  },
  {
    "code": "NOI-08",
    "severity": 4,
    "title": "Damage noticed too late",
    "title_ar": "اكتشاف الضرر متأخرًا",
    "description": "When the family complains about a loud television, the damage is years old.",
    "description_ar": "حين تشكو الأسرة من علو صوت التلفزيون يكون الضرر قد بدأ منذ سنوات.",
    "controls": [
      {
        "code": "NOI-08-1",
        "type": "ADMINISTRATIVE",
        "title": "Hearing test before the first loud job",
        "title_ar": "اختبار سمع قبل أول عمل صاخب",
        "description": "Repeat it each year, in the morning, after 14 quiet hours.",
        "description_ar": "يُعاد كل سنة، في الصباح وبعد 14 ساعة من الهدوء."
      },
      {
        "code": "NOI-08-2",
        "type": "ADMINISTRATIVE",
        "title": "Ringing ears after work: report it",
        "title_ar": "طنين بعد العمل: أبلغ عنه",
        "description": "It means that today was too loud. Change the job, not just the plugs.",
        "description_ar": "معناه أن اليوم كان أعلى من اللازم. غيّر طريقة العمل وليس السدادات فقط."
      },
      {
        "code": "NOI-08-3",
        "type": "ADMINISTRATIVE",
        "title": "Sudden deafness: doctor the same day",
        "title_ar": "صمم مفاجئ: طبيب في اليوم نفسه",
        "description": "Treatment helps in the first days only.",
        "description_ar": "العلاج يفيد في الأيام الأولى فقط."
      }
    ]
  }
]$$);
