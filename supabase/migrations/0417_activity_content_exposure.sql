-- What people breathe, touch and hear.

select private.add_hazards('CONFINED_SPACES', $$[
  {
    "code": "CSE-01",
    "title": "Not enough oxygen",
    "title_ar": "نقص الأكسجين",
    "description": "Rust, rotting matter or purge gas eats the air in a closed tank. People drop at the foot of the ladder.",
    "description_ar": "الصدأ والتعفن وغاز الطرد تستهلك الهواء في الخزان المغلق، فيسقط الناس عند أسفل السلم.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "Do it from outside",
        "title_ar": "نفّذه من الخارج",
        "description": "Camera, long-handled tools, a vacuum truck or a cleaning head save most entries.",
        "description_ar": "الكاميرا والعدد الطويلة وشاحنة الشفط ورأس التنظيف تغني عن معظم حالات الدخول."
      },
      {
        "type": "ENGINEERING",
        "title": "Blow fresh air the whole time",
        "title_ar": "ادفع هواءً نقيًا طوال الوقت",
        "description": "From clean air outside, with the hose down to where people breathe. Fan off means everybody out.",
        "description_ar": "من هواء نظيف في الخارج، والخرطوم عند مستوى التنفس. توقفت المروحة: يخرج الجميع."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Test top, middle and bottom first",
        "title_ar": "اختبر الأعلى والوسط والقاع أولًا",
        "description": "From outside, on a hose. Nobody enters below 19.5% or above 23.5% oxygen.",
        "description_ar": "من الخارج بخرطوم. لا دخول إذا قل الأكسجين عن 19.5% أو زاد على 23.5%."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Meter on each person, out at its alarm",
        "title_ar": "جهاز على كل شخص والخروج مع صفيره",
        "description": "Test again after every break. The number on the permit was true this morning.",
        "description_ar": "أعد الاختبار بعد كل توقف، فالقراءة في التصريح كانت صحيحة في الصباح."
      }
    ]
  },
  {
    "code": "CSE-02",
    "title": "Poison gas from sludge or sewage",
    "title_ar": "غاز سام من الحمأة أو الصرف",
    "description": "Stirring sewage sets hydrogen sulphide free. It kills the sense of smell first and then the man.",
    "description_ar": "تقليب الصرف يطلق كبريتيد الهيدروجين، فيقتل حاسة الشم أولًا ثم الإنسان.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Pump and wash out before entry",
        "title_ar": "اسحب واغسل قبل الدخول",
        "description": "The last sludge is loosened by water jet from outside.",
        "description_ar": "وآخر الحمأة تُفكك بنفث المياه من الخارج."
      },
      {
        "type": "ENGINEERING",
        "title": "Engines far from hatch and fan",
        "title_ar": "المحركات بعيدة عن الفتحة والمروحة",
        "description": "Exhaust drawn in by the blower has killed whole crews.",
        "description_ar": "العادم الذي تسحبه المروحة قتل أطقمًا كاملة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Four-gas meter, bump-tested today",
        "title_ar": "جهاز أربعة غازات مجرَّب اليوم",
        "description": "It shows oxygen, flammable gas, carbon monoxide and hydrogen sulphide. No bump test, no entry.",
        "description_ar": "يقيس الأكسجين والغاز القابل للاشتعال وأول أكسيد الكربون وكبريتيد الهيدروجين. لم يُجرَّب: لا دخول."
      },
      {
        "type": "PPE",
        "title": "Air line where gas can come back",
        "title_ar": "جهاز تنفس بخرطوم حيث قد يعود الغاز",
        "description": "With a small escape bottle. Filter masks do not give oxygen.",
        "description_ar": "ومعه أسطوانة هروب صغيرة. القناع ذو الفلتر لا يعطي أكسجينًا."
      }
    ]
  },
  {
    "code": "CSE-03",
    "title": "Vapour inside explodes",
    "title_ar": "انفجار الأبخرة في الداخل",
    "description": "Solvent, fuel or sewer gas needs one lamp, drill or phone.",
    "description_ar": "المذيبات والوقود وغاز الصرف تنتظر لمبة أو شنيورًا أو هاتفًا.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Explosion-proof fan and lamps",
        "title_ar": "مروحة وإضاءة مقاومة للانفجار",
        "description": "Bond the fan hose to the tank. Never blow in oxygen.",
        "description_ar": "اربط خرطوم المروحة كهربائيًا بالخزان، ولا تضخ الأكسجين أبدًا."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Out above 10% of the lower limit",
        "title_ar": "اخرج فوق 10% من الحد الأدنى للاشتعال",
        "description": "For welding or grinding inside the reading must be zero, before each start.",
        "description_ar": "وللحام أو الجلخ في الداخل يجب أن تكون القراءة صفرًا قبل كل بداية."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Paint in small cans, one at a time",
        "title_ar": "الدهان بعبوات صغيرة واحدة في كل مرة",
        "description": "Mix outside, take closed cans in and empty ones out.",
        "description_ar": "اخلط في الخارج، وأدخل العبوات مغلقة وأخرج الفارغة."
      }
    ]
  },
  {
    "code": "CSE-04",
    "title": "Buried in grain, sand or cement",
    "title_ar": "الانغمار في الحبوب أو الرمل أو الأسمنت",
    "description": "The crust over a hollow breaks, or somebody opens the outlet, and the man is gone in ten seconds.",
    "description_ar": "تنكسر القشرة فوق فراغ، أو يفتح أحدهم المخرج، فيختفي العامل في عشر ثوانٍ.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "Empty it from below first",
        "title_ar": "فرّغه من الأسفل أولًا",
        "description": "Use vibrators, air lances or a pole through the hatch to break bridges.",
        "description_ar": "استعمل الهزازات أو رماح الهواء أو عصا من الفتحة لكسر التكتلات."
      },
      {
        "type": "ENGINEERING",
        "title": "Lock feeder and outlet",
        "title_ar": "اقفل التغذية والمخرج",
        "description": "Both, with the key in the pocket of the person who goes in.",
        "description_ar": "كلاهما، والمفتاح في جيب من سيدخل."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Never stand on or under the material",
        "title_ar": "لا تقف فوق المادة ولا تحتها",
        "description": "Work from above it, on a seat or platform, and clean the walls from the top down.",
        "description_ar": "اعمل من فوقها على مقعد أو منصة، ونظّف الجدران من أعلى إلى أسفل."
      },
      {
        "type": "PPE",
        "title": "Short line, held tight",
        "title_ar": "حبل قصير مشدود",
        "description": "So that he cannot sink past the waist.",
        "description_ar": "حتى لا يغوص العامل أكثر من وسطه."
      }
    ]
  },
  {
    "code": "CSE-05",
    "title": "Liquid, steam or rain runs in",
    "title_ar": "دخول سائل أو بخار أو أمطار",
    "description": "A valve opened elsewhere, or a storm kilometres away, fills a manhole in a minute.",
    "description_ar": "محبس يُفتح في مكان آخر، أو عاصفة على بُعد كيلومترات، يملأ الغرفة في دقيقة.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Blank or disconnect every pipe",
        "title_ar": "سد أو افصل كل ماسورة",
        "description": "A closed valve is not enough. Sewers get plugs, tied and watched, upstream and downstream.",
        "description_ar": "لا يكفي محبس مغلق. وخطوط الصرف تُسد ببالونات مربوطة ومراقبة من الجهتين."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Ask the plant before and during",
        "title_ar": "اسأل التشغيل قبل الدخول وأثناءه",
        "description": "Pump stations and control room know the names of those inside and call before they start anything.",
        "description_ar": "محطات الرفع وغرفة التحكم تعرف أسماء من في الداخل وتتصل قبل تشغيل أي شيء."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Dark sky: no sewer entry",
        "title_ar": "سماء ملبدة: لا دخول للصرف",
        "description": "And out at the first rise of water or the first cold draught.",
        "description_ar": "واخرج عند أول ارتفاع للمياه أو أول تيار بارد."
      }
    ]
  },
  {
    "code": "CSE-06",
    "title": "Rescuer dies as well",
    "title_ar": "موت المنقذ",
    "description": "More than half of the dead in tanks and manholes went in to help.",
    "description_ar": "أكثر من نصف من يموتون في الخزانات والبيارات دخلوا للمساعدة.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Tripod and winch over the hatch",
        "title_ar": "حامل ثلاثي وونش فوق الفتحة",
        "description": "Deeper than 1.5 m each person is clipped to it from entry to exit.",
        "description_ar": "في الأعماق فوق 1.5 م يبقى كل شخص مربوطًا به من الدخول إلى الخروج."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Attendant never goes in",
        "title_ar": "المراقب لا يدخل أبدًا",
        "description": "He counts people, talks to them, winches from outside and calls for help. Nothing else.",
        "description_ar": "يعدّ الأفراد ويكلمهم ويسحب بالونش من الخارج ويطلب المساعدة، ولا شيء آخر."
      },
      {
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
    "title": "Mixer or conveyor starts",
    "title_ar": "تشغيل خلاط أو سير في الداخل",
    "description": "The agitator turns with the man between its blades.",
    "description_ar": "يدور الخلاط والعامل بين أذرعه.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Power locked by each entrant",
        "title_ar": "كل داخل يقفل الكهرباء بقفله",
        "description": "His lock comes off after he is out and has signed.",
        "description_ar": "ويُرفع بعد خروجه وتوقيعه."
      },
      {
        "type": "ENGINEERING",
        "title": "Block what can turn by itself",
        "title_ar": "ثبّت ما قد يدور وحده",
        "description": "Chain or wedge blades and drums that are out of balance.",
        "description_ar": "بسلسلة أو خابور للأذرع والأسطوانات غير المتزنة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Try to start it with the hatch closed",
        "title_ar": "جرّب تشغيله والفتحة مغلقة",
        "description": "Before the permit is signed, with the entrant looking on.",
        "description_ar": "قبل توقيع التصريح، والداخل يشاهد."
      }
    ]
  },
  {
    "code": "CSE-08",
    "title": "Stuck in a narrowing space",
    "title_ar": "الانحشار في مكان يضيق",
    "description": "Funnels and ducts let a man slide in and not out, and his own weight stops his breath.",
    "description_ar": "الأقماع والمجاري تسمح بالانزلاق إلى الداخل وليس الخروج، ووزن الجسم نفسه يوقف التنفس.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Floor or net across the cone",
        "title_ar": "أرضية أو شبكة فوق المخروط",
        "description": "Fit it through the hatch before anyone climbs in.",
        "description_ar": "ركّبها من الفتحة قبل نزول أي شخص."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Try the hatch with harness and set",
        "title_ar": "جرّب الفتحة بالحزام وجهاز التنفس",
        "description": "If a rescuer cannot pass with his breathing set on, cut a larger opening or stay out.",
        "description_ar": "إن لم يمر المنقذ بجهازه فوسّع الفتحة أو لا تدخل."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "One at a time on the ladder",
        "title_ar": "شخص واحد على السلم",
        "description": "The next one waits until the last one answers from below.",
        "description_ar": "ينتظر التالي حتى يرد السابق من الأسفل."
      }
    ]
  },
  {
    "code": "CSE-09",
    "title": "Shock inside a metal vessel",
    "title_ar": "صعق داخل وعاء معدني",
    "description": "Sweating, kneeling on steel, with a 230 V lamp in the hand.",
    "description_ar": "متعرق وراكع على الحديد، وفي يده كشاف 230 فولت.",
    "controls": [
      {
        "type": "SUBSTITUTION",
        "title": "Air tools or batteries",
        "title_ar": "عدد هواء أو بطاريات",
        "description": "And headlamps in place of lamps on a cable.",
        "description_ar": "وكشافات رأس بدل اللمبات بسلك."
      },
      {
        "type": "ENGINEERING",
        "title": "Lamps at 24 V or less",
        "title_ar": "إضاءة 24 فولت أو أقل",
        "description": "The transformer stays outside the hatch.",
        "description_ar": "والمحول يبقى خارج الفتحة."
      },
      {
        "type": "ENGINEERING",
        "title": "Earth-leakage breaker outside",
        "title_ar": "قاطع تسريب أرضي في الخارج",
        "description": "Tried before entry, within the attendant's reach.",
        "description_ar": "مجرَّب قبل الدخول وفي متناول المراقب."
      }
    ]
  },
  {
    "code": "CSE-10",
    "title": "Forgotten inside",
    "title_ar": "نسيان شخص في الداخل",
    "description": "The crew closes the hatch at the end of the shift, one man short.",
    "description_ar": "يغلق الطاقم الفتحة في نهاية الوردية وينقصه رجل.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Barred hatch during breaks",
        "title_ar": "فتحة مسيّجة أثناء الراحة",
        "description": "With a sign and a lock, so that nobody looks in just quickly.",
        "description_ar": "عليها لافتة وقفل حتى لا يدخلها أحد لنظرة سريعة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Name board at the entrance",
        "title_ar": "لوحة أسماء عند المدخل",
        "description": "In and out with time. The hatch is closed when the board is empty and each one has been seen.",
        "description_ar": "الدخول والخروج بالوقت. ولا تُغلق الفتحة إلا واللوحة خالية وبعد رؤية كل شخص."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Call every five minutes",
        "title_ar": "نداء كل خمس دقائق",
        "description": "No answer twice: alarm and winch, not a look inside.",
        "description_ar": "لا رد مرتين: الإنذار والونش، وليس النزول للنظر."
      }
    ]
  }
]$$);

select private.add_hazards('CHEMICALS', $$[
  {
    "code": "CHM-01",
    "title": "Acid or caustic in the eyes",
    "title_ar": "حمض أو صودا كاوية في العين",
    "description": "Caustic soda blinds within a minute, and it hurts less than acid.",
    "description_ar": "الصودا الكاوية تُفقد البصر خلال دقيقة، وألمها أقل من ألم الحمض.",
    "controls": [
      {
        "type": "SUBSTITUTION",
        "title": "Buy it diluted",
        "title_ar": "اشترِها مخففة",
        "description": "Ready-to-use cleaner instead of flakes and concentrate that somebody mixes on site.",
        "description_ar": "منظف جاهز بدل القشور والمركزات التي يخلطها أحدهم في الموقع."
      },
      {
        "type": "ENGINEERING",
        "title": "Pump it, do not pour",
        "title_ar": "انقلها بمضخة ولا تصبها",
        "description": "Drum pump or tap, below the level of the face.",
        "description_ar": "مضخة براميل أو حنفية، وتحت مستوى الوجه."
      },
      {
        "type": "ENGINEERING",
        "title": "Eyewash within ten seconds",
        "title_ar": "دش عيون على بُعد عشر ثوانٍ",
        "description": "No door and no step on the way. Run it each week until it is clear.",
        "description_ar": "دون باب أو درجة في الطريق. شغّله كل أسبوع حتى يصفو ماؤه."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Splash: rinse at once for 20 minutes",
        "title_ar": "رذاذ: اغسل فورًا 20 دقيقة",
        "description": "Lids held open, clothes off under the shower. The ambulance comes to the water, not the other way round.",
        "description_ar": "الجفنان مفتوحان والملابس تُخلع تحت الدش، والإسعاف تأتي إليك عند الماء."
      },
      {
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
    "title": "Two chemicals react in the store",
    "title_ar": "تفاعل مادتين في المخزن",
    "description": "A leak of acid into oxidiser or cyanide makes fire or poison gas with nobody near.",
    "description_ar": "تسرب حمض على مؤكسد أو سيانيد يصنع حريقًا أو غازًا سامًا دون أن يقترب أحد.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Separate rooms or bunds by class",
        "title_ar": "غرف أو أحواض منفصلة لكل فئة",
        "description": "Acids from bases, oxidisers from everything that burns. One shared bund is no separation.",
        "description_ar": "الأحماض عن القلويات، والمؤكسدات عن كل ما يحترق. والحوض المشترك ليس فصلًا."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Check each pair before it goes in",
        "title_ar": "افحص كل مادتين قبل تخزينهما معًا",
        "description": "With this task's storage check and section 7 and 10 of both safety data sheets.",
        "description_ar": "بفحص التخزين في هذه المهمة، والقسمين 7 و10 من صحيفتي بيانات السلامة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Liquids low, acids lowest",
        "title_ar": "السوائل في الأسفل والأحماض أسفلها",
        "description": "Nothing above eye level, and nothing over a drain.",
        "description_ar": "لا شيء فوق مستوى العين ولا فوق فتحة صرف."
      }
    ]
  },
  {
    "code": "CHM-03",
    "title": "Poison gas from mixed cleaners",
    "title_ar": "غاز سام من خلط المنظفات",
    "description": "Bleach with acid or drain cleaner gives chlorine. Toilets and pool rooms are where it kills.",
    "description_ar": "الكلور مع حمض أو مسلّك مواسير يعطي غازًا قاتلًا، وغالبًا في الحمامات وغرف المسابح.",
    "controls": [
      {
        "type": "SUBSTITUTION",
        "title": "One cleaner for one job",
        "title_ar": "منظف واحد لكل عمل",
        "description": "Give the crew a single product, and lock the other away.",
        "description_ar": "سلّم الطاقم منتجًا واحدًا واحفظ الآخر مقفولًا."
      },
      {
        "type": "ENGINEERING",
        "title": "Different couplings for pool chemicals",
        "title_ar": "وصلات مختلفة لكيماويات المسابح",
        "description": "So that the tanker driver cannot fill acid into the chlorine tank.",
        "description_ar": "حتى لا يستطيع سائق الصهريج ضخ الحمض في خزان الكلور."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Smell of chlorine: out and upwind",
        "title_ar": "رائحة كلور: اخرج عكس الريح",
        "description": "Hold your breath, leave the door open, call the fire brigade. Who coughs goes to hospital and does not walk around.",
        "description_ar": "احبس نفسك واترك الباب مفتوحًا واتصل بالإطفاء. ومن يسعل يُنقل إلى المستشفى ولا يُجهد نفسه."
      }
    ]
  },
  {
    "code": "CHM-04",
    "title": "Drinking from the wrong bottle",
    "title_ar": "الشرب من زجاجة خاطئة",
    "description": "Thinner and caustic in a water bottle kill thirsty colleagues every summer.",
    "description_ar": "التنر والصودا في زجاجة مياه تقتل زملاء عطشى كل صيف.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "No chemical in a drink bottle",
        "title_ar": "لا كيماويات في زجاجات الشرب",
        "description": "Whoever finds one empties nothing, shows it to the supervisor and asks whose it is.",
        "description_ar": "من يجد واحدة لا يفرغها، بل يريها للمشرف ويسأل عن صاحبها."
      },
      {
        "type": "ENGINEERING",
        "title": "Small labelled cans in the store",
        "title_ar": "عبوات صغيرة بملصقات في المخزن",
        "description": "With name and danger sign in the languages of the crew. Then nobody needs a bottle.",
        "description_ar": "عليها الاسم وعلامة الخطر بلغات الطاقم، فلا يحتاج أحد إلى زجاجة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Swallowed: no vomiting, show the label",
        "title_ar": "ابتلع مادة: لا تجعله يتقيأ",
        "description": "Rinse the mouth, call the poison centre and take the container along to hospital.",
        "description_ar": "اغسل الفم واتصل بمركز السموم، وخذ العبوة معك إلى المستشفى."
      }
    ]
  },
  {
    "code": "CHM-05",
    "title": "Water on the wrong chemical",
    "title_ar": "ماء على المادة الخطأ",
    "description": "Water poured into acid boils up into the face, and quicklime or carbide burns when it gets wet.",
    "description_ar": "الماء المصبوب على الحمض يغلي في الوجه، والجير الحي والكربيد يشتعلان إذا ابتلا.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Dry store above flood level",
        "title_ar": "مخزن جاف أعلى من منسوب المياه",
        "description": "On pallets, roof without leaks, no tap and no sprinkler over water-reactive goods.",
        "description_ar": "على طبالي وتحت سقف لا يسرّب، دون حنفية أو رشاش فوق المواد التي تتفاعل مع الماء."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Acid into water, slowly",
        "title_ar": "الحمض إلى الماء وببطء",
        "description": "Never the other way. Stir, and stop when the bucket gets warm.",
        "description_ar": "وليس العكس أبدًا. قلّب وتوقف إذا سخن الجردل."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Sand or dry powder on the door",
        "title_ar": "رمل أو بودرة جافة عند الباب",
        "description": "And a sign for the fire brigade: no water.",
        "description_ar": "ولافتة للإطفاء: ممنوع الماء."
      }
    ]
  },
  {
    "code": "CHM-06",
    "title": "Pickling paste eats through to the bone",
    "title_ar": "معجون تنظيف الاستانلس يصل إلى العظم",
    "description": "Hydrofluoric acid hardly hurts at first. A burn as big as a hand can stop the heart.",
    "description_ar": "حمض الهيدروفلوريك لا يؤلم في البداية، وحرق بحجم الكف قد يوقف القلب.",
    "controls": [
      {
        "type": "SUBSTITUTION",
        "title": "Mechanical or electric cleaning",
        "title_ar": "تنظيف ميكانيكي أو كهربائي",
        "description": "Brushes and weld-cleaning machines do the same job without this acid.",
        "description_ar": "الفرش وأجهزة تنظيف اللحام تؤدي العمل نفسه دون هذا الحمض."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Calcium gluconate gel beside the work",
        "title_ar": "جل جلوكونات الكالسيوم بجوار العمل",
        "description": "Rinse for five minutes, rub in the gel without a break, and go to hospital, also for a small spot.",
        "description_ar": "اغسل خمس دقائق، وادهن الجل دون توقف، واذهب إلى المستشفى حتى لو كانت البقعة صغيرة."
      },
      {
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
    "title": "Breathing vapour, spray or powder",
    "title_ar": "استنشاق أبخرة أو رذاذ أو بودرة",
    "description": "Two-part paint and foam can give lifelong asthma after one good breath.",
    "description_ar": "الدهانات والفوم من مكونين قد تسبب ربوًا مدى الحياة من نفس واحد.",
    "controls": [
      {
        "type": "SUBSTITUTION",
        "title": "Brush or roll instead of spraying",
        "title_ar": "فرشاة أو رول بدل الرش",
        "description": "Less in the air means less in the lungs.",
        "description_ar": "كلما قل الرذاذ في الهواء قل في الرئة."
      },
      {
        "type": "ENGINEERING",
        "title": "Draw the air away from the face",
        "title_ar": "اسحب الهواء بعيدًا عن الوجه",
        "description": "Fan behind the work, fresh air from behind the man.",
        "description_ar": "الشفاط خلف الشغلة والهواء النقي من خلف العامل."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Others out until it has dried",
        "title_ar": "الآخرون خارج المكان حتى يجف",
        "description": "Close the area for the hours that the data sheet names.",
        "description_ar": "أغلق المنطقة للساعات المذكورة في صحيفة البيانات."
      },
      {
        "type": "PPE",
        "title": "The filter that the sheet names",
        "title_ar": "الفلتر المذكور في الصحيفة",
        "description": "Shaved face, new filter each shift. Air-fed hood for isocyanates.",
        "description_ar": "وجه حليق وفلتر جديد كل وردية، وقناع مغذى بالهواء لمواد الإيزوسيانات."
      }
    ]
  },
  {
    "code": "CHM-08",
    "title": "Drum leaks or is dropped",
    "title_ar": "تسرب برميل أو سقوطه",
    "description": "Men run in with sawdust, slip and lie in it.",
    "description_ar": "يجري العمال إليه بالنشارة فينزلقون ويسقطون فيه.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Bund for 110% of the largest drum",
        "title_ar": "حوض يسع 110% من أكبر برميل",
        "description": "Forklift with drum clamp, and drains covered on the way.",
        "description_ar": "ورافعة شوكية بكماشة براميل، وفتحات الصرف مغطاة في الطريق."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Back, upwind, read the label",
        "title_ar": "ابتعد عكس الريح واقرأ الملصق",
        "description": "From a distance, with a phone camera if need be. Then decide whether this crew can deal with it.",
        "description_ar": "من بعيد وبكاميرا الهاتف إن لزم، ثم قرر إن كان الطاقم يستطيع التعامل معه."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Spill kit made for this product",
        "title_ar": "معدات انسكاب مناسبة للمادة",
        "description": "Sawdust and rags catch fire with oxidisers. Use sand or the maker's absorbent.",
        "description_ar": "النشارة والخرق تشتعل مع المؤكسدات. استعمل الرمل أو المادة الماصة التي تحددها الشركة."
      }
    ]
  },
  {
    "code": "CHM-09",
    "title": "Catches fire by itself",
    "title_ar": "اشتعال ذاتي",
    "description": "Rags with linseed oil, wet metal powder and some catalysts burn hours after the crew has left.",
    "description_ar": "خرق زيت الكتان وبودرة المعادن المبتلة وبعض المواد المحفزة تشتعل بعد انصراف الطاقم بساعات.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Metal bin with lid, emptied daily",
        "title_ar": "صندوق معدني بغطاء يُفرغ يوميًا",
        "description": "Oily rags lie in water until they leave the site.",
        "description_ar": "خرق الزيت توضع في الماء حتى تخرج من الموقع."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Keep pyrophorics under their liquid",
        "title_ar": "احفظ المواد ذاتية الاشتعال تحت سائلها",
        "description": "Look at the level each week. Far from anything flammable.",
        "description_ar": "راجع المستوى كل أسبوع، وبعيدًا عن أي مادة قابلة للاشتعال."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Sniff and feel before locking up",
        "title_ar": "تفقد المكان قبل قفل المخزن",
        "description": "A warm drum or a sharp smell means alarm, not tomorrow.",
        "description_ar": "برميل دافئ أو رائحة حادة يعني الإنذار الآن وليس غدًا."
      }
    ]
  }
]$$);

select private.add_hazards('SILICA_DUST', $$[
  {
    "code": "SIL-01",
    "title": "Dry cutting of concrete or stone",
    "title_ar": "قطع الخرسانة أو الحجر جافًا",
    "description": "One hour with a dry saw gives more dust than a lung can clear in a month. Silicosis has no cure.",
    "description_ar": "ساعة واحدة بمنشار جاف تعطي غبارًا لا تتخلص منه الرئة في شهر. والتليف السيليسي لا علاج له.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "Order it cut to size",
        "title_ar": "اطلبه مقطوعًا بالمقاس",
        "description": "Kerbs, tiles and blocks come from a yard with wet saws.",
        "description_ar": "البردورات والبلاط والطوب تأتي من ورشة بمناشير مائية."
      },
      {
        "type": "ENGINEERING",
        "title": "Water on the blade before it turns",
        "title_ar": "ماء على القرص قبل أن يدور",
        "description": "A steady flow from tank or mains. No visible dust, and no cutting when the tank is empty.",
        "description_ar": "تدفق ثابت من خزان أو حنفية. لا غبار ظاهر، ولا قطع إذا فرغ الخزان."
      },
      {
        "type": "ENGINEERING",
        "title": "Or a cutter for blocks and tiles",
        "title_ar": "أو مقص طوب وبلاط",
        "description": "Splitters and score-and-snap tools make hardly any dust.",
        "description_ar": "أدوات الفلق والحز والكسر تكاد لا تُخرج غبارًا."
      }
    ]
  },
  {
    "code": "SIL-02",
    "title": "Grinding walls, floors and joints",
    "title_ar": "جلخ الحوائط والأرضيات والعراميس",
    "description": "The cloud stands in front of the mouth, and nobody sees across the room.",
    "description_ar": "السحابة أمام الفم مباشرة، ولا أحد يرى آخر الغرفة.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Shroud and vacuum on the grinder",
        "title_ar": "غطاء شفط ومكنسة على الجلاخة",
        "description": "Fine-dust filter, strong enough for the disc, and hose and bag checked each morning.",
        "description_ar": "بفلتر للغبار الدقيق وقوة تناسب القرص، مع فحص الخرطوم والكيس كل صباح."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Keep the shroud flat on the wall",
        "title_ar": "أبقِ الغطاء ملاصقًا للحائط",
        "description": "Pull toward the closed side. At edges and corners most of the dust escapes.",
        "description_ar": "اسحب نحو الجهة المغلقة، فمعظم الغبار يهرب عند الحواف والأركان."
      },
      {
        "type": "PPE",
        "title": "Half-mask at least, full time",
        "title_ar": "نصف قناع على الأقل طوال العمل",
        "description": "Overhead grinding needs a powered hood. Goggles do not seal with a paper mask.",
        "description_ar": "الجلخ فوق الرأس يحتاج إلى غطاء رأس بمروحة، فالنظارة لا تحكم مع الكمامة الورقية."
      }
    ]
  },
  {
    "code": "SIL-03",
    "title": "Breaking and drilling rock or concrete",
    "title_ar": "تكسير وثقب الصخر أو الخرسانة",
    "description": "Breakers and rock drills throw dust at the man's own breathing height.",
    "description_ar": "الكسارات وحفارات الصخر تدفع الغبار إلى مستوى تنفس العامل نفسه.",
    "controls": [
      {
        "type": "SUBSTITUTION",
        "title": "Breaker on a machine with a cab",
        "title_ar": "كسارة على حفار بكابينة",
        "description": "Doors shut, filter clean. Water spray at the point, run from the ground.",
        "description_ar": "الأبواب مغلقة والفلتر نظيف، ورش مياه عند نقطة التكسير."
      },
      {
        "type": "ENGINEERING",
        "title": "Spray or suction at the tip",
        "title_ar": "رش أو شفط عند السن",
        "description": "Two nozzles on the breaker, a dust cup on the drill.",
        "description_ar": "فوهتان على الكسارة، وكوب غبار على الشنيور."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Stand upwind, and change places",
        "title_ar": "قف عكس الريح وبدّل الأدوار",
        "description": "Plan the direction of work by the wind of the day.",
        "description_ar": "خطط اتجاه العمل حسب ريح اليوم."
      }
    ]
  },
  {
    "code": "SIL-04",
    "title": "Dry sweeping and blowing down",
    "title_ar": "الكنس الجاف والنفخ بالهواء",
    "description": "The dust that had settled goes into the lungs of the helper, who wears no mask.",
    "description_ar": "الغبار الذي استقر يدخل رئة المساعد الذي لا يلبس كمامة.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Vacuum with a fine-dust filter",
        "title_ar": "مكنسة بفلتر للغبار الدقيق",
        "description": "Hire it with the grinder. Household vacuums blow the finest part back out.",
        "description_ar": "استأجرها مع الجلاخة، فالمكنسة المنزلية تعيد أدق الغبار إلى الهواء."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Wet it down, then scrape it up",
        "title_ar": "بلله ثم اجمعه",
        "description": "Clean up each shift, before slurry dries and wheels grind it to powder.",
        "description_ar": "نظّف كل وردية قبل أن تجف الروبة وتطحنها العجلات."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Lock away air guns for cleaning",
        "title_ar": "اسحب مسدسات النفخ",
        "description": "Neither floors nor clothes nor filters are blown clean.",
        "description_ar": "لا أرضيات ولا ملابس ولا فلاتر تُنظف بالهواء."
      }
    ]
  },
  {
    "code": "SIL-05",
    "title": "Dust reaches people nearby",
    "title_ar": "وصول الغبار إلى الآخرين",
    "description": "Electricians and painters on the same floor breathe it all day without a mask.",
    "description_ar": "الكهربائيون والنقاشون في الدور نفسه يتنفسونه طول اليوم دون كمامة.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Sheet off the room, fan outward",
        "title_ar": "اعزل الغرفة بستائر وشفاط للخارج",
        "description": "The exhaust ends away from doors, intakes and the street.",
        "description_ar": "مخرج الشفاط بعيد عن الأبواب وفتحات التكييف والشارع."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Cut when the floor is empty",
        "title_ar": "اقطع والدور خالٍ",
        "description": "Give dusty work its own hours in the daily plan.",
        "description_ar": "خصص للأعمال المتربة ساعات في خطة اليوم."
      },
      {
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
    "title": "Sandblasting",
    "title_ar": "السفع بالرمل",
    "description": "Blasting with sand has killed men after a single year of work.",
    "description_ar": "السفع بالرمل قتل رجالًا بعد سنة واحدة من العمل.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "No sand in the pot",
        "title_ar": "لا رمل في الماكينة",
        "description": "Use garnet, steel grit or water. Turn sand away at the gate.",
        "description_ar": "استعمل الجارنت أو الخردة المعدنية أو الماء، وأعد الرمل من البوابة."
      },
      {
        "type": "ENGINEERING",
        "title": "Tent or cabin with suction",
        "title_ar": "خيمة أو غرفة بشفط",
        "description": "Old concrete and paint give off silica and lead whatever you blast with.",
        "description_ar": "الخرسانة والدهانات القديمة تُخرج سيليكا ورصاصًا مهما كانت مادة السفع."
      },
      {
        "type": "PPE",
        "title": "Air-fed helmet, also for the pot man",
        "title_ar": "خوذة مغذاة بالهواء ولعامل الماكينة أيضًا",
        "description": "Clean air from a tested compressor, with an alarm for exhaust gas.",
        "description_ar": "هواء نظيف من ضاغط مختبر وعليه إنذار للعادم."
      }
    ]
  },
  {
    "code": "SIL-07",
    "title": "Mask that lets dust in",
    "title_ar": "كمامة تسمح بدخول الغبار",
    "description": "A beard or the wrong size lets in a tenth of the cloud, and the man feels safe.",
    "description_ar": "اللحية أو المقاس الخطأ يُدخل عُشر السحابة، والعامل يظن نفسه محميًا.",
    "controls": [
      {
        "type": "ADMINISTRATIVE",
        "title": "Fit test for each face",
        "title_ar": "اختبار إحكام لكل وجه",
        "description": "With the model that he will wear. Note size and date on his card.",
        "description_ar": "بالطراز الذي سيلبسه، مع كتابة المقاس والتاريخ في بطاقته."
      },
      {
        "type": "PPE",
        "title": "Shave, or wear a hood",
        "title_ar": "احلق أو البس غطاء رأس بمروحة",
        "description": "Powered hoods seal without skin contact and are cooler in summer.",
        "description_ar": "غطاء الرأس بمروحة لا يحتاج إلى ملامسة الجلد، وهو أبرد صيفًا."
      },
      {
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
    "title": "Dust carried home",
    "title_ar": "نقل الغبار إلى البيت",
    "description": "Wives and children have fallen ill from work clothes shaken out at home.",
    "description_ar": "زوجات وأطفال مرضوا من نفض ملابس العمل في البيت.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Two lockers and a wash place",
        "title_ar": "خزانتان ومكان للاغتسال",
        "description": "Dusty clothes stay on site and are washed there.",
        "description_ar": "الملابس المتربة تبقى في الموقع وتُغسل فيه."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Vacuum overalls before the mask is off",
        "title_ar": "اشفط الأفرول قبل خلع الكمامة",
        "description": "Then wash hands and face, then eat or smoke.",
        "description_ar": "ثم اغسل اليدين والوجه، ثم كُل أو دخّن."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "No meals in the cutting area",
        "title_ar": "لا طعام في منطقة القطع",
        "description": "Water stands in closed bottles outside the barrier.",
        "description_ar": "والمياه في زجاجات مغلقة خارج الحاجز."
      }
    ]
  },
  {
    "code": "SIL-09",
    "title": "Nobody knows how much they breathe",
    "title_ar": "لا أحد يعرف مقدار ما يستنشقونه",
    "description": "The harmful part is invisible, and the first cough comes ten years later.",
    "description_ar": "الجزء الضار لا يُرى، وأول سعال يأتي بعد عشر سنوات.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Set up each job as the plan says",
        "title_ar": "نفّذ كل عمل كما في الخطة",
        "description": "Tool, water, suction and mask for each task stand in the written plan, with the name of who checks it.",
        "description_ar": "العدة والماء والشفط والكمامة لكل عمل مكتوبة في الخطة، ومعها اسم من يراجعها."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Measure at the collar for a full shift",
        "title_ar": "قِس عند الياقة وردية كاملة",
        "description": "Wherever the plan's set-up is not fully in place. Above 50 µg/m³ change the method, from 25 measure again.",
        "description_ar": "حيثما لم يُطبق ما في الخطة كاملًا. فوق 50 ميكروجرام/م³ غيّر الطريقة، ومن 25 أعد القياس."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Chest X-ray and lung test",
        "title_ar": "أشعة على الصدر واختبار للرئة",
        "description": "For everyone who wears a mask for this dust on 30 days a year, at the start and every three years.",
        "description_ar": "لكل من يلبس كمامة بسبب هذا الغبار 30 يومًا في السنة، في البداية ثم كل ثلاث سنوات."
      }
    ]
  }
]$$);

select private.add_hazards('NOISE', $$[
  {
    "code": "NOI-01",
    "title": "Hearing lost to daily noise",
    "title_ar": "فقد السمع من ضوضاء كل يوم",
    "description": "It goes without pain. One day the grandchildren's voices are gone, and no operation brings them back.",
    "description_ar": "يذهب السمع دون ألم. وذات يوم تختفي أصوات الأحفاد ولا عملية تعيدها.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "Do the loud part elsewhere",
        "title_ar": "نفّذ الجزء الصاخب في مكان آخر",
        "description": "Cut, punch and break in the yard or off site, and bring finished pieces.",
        "description_ar": "القص والتخريم والتكسير في الساحة أو خارج الموقع، ثم أحضر القطع جاهزة."
      },
      {
        "type": "SUBSTITUTION",
        "title": "Hire the quiet machine",
        "title_ar": "استأجر الآلة الأهدأ",
        "description": "Compare the dB plate. Three less is half the sound energy.",
        "description_ar": "قارن لوحة الديسيبل، فثلاثة أقل تعني نصف طاقة الصوت."
      },
      {
        "type": "ENGINEERING",
        "title": "Doors shut, silencer on",
        "title_ar": "الأبواب مغلقة وكاتم الصوت مركب",
        "description": "Compressors and generators run with closed panels. A missing exhaust is a defect like a missing brake.",
        "description_ar": "الضواغط والمولدات تعمل وأغطيتها مغلقة، والشكمان الناقص عيب مثل الفرامل الناقصة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Hours by the sound level",
        "title_ar": "الساعات حسب مستوى الصوت",
        "description": "At most 8 h at 90 dBA, 2 h at 100 dBA and 15 minutes at 115 dBA in one day, added up.",
        "description_ar": "8 ساعات على الأكثر عند 90 ديسيبل، وساعتان عند 100، و15 دقيقة عند 115 في اليوم، وتُجمع معًا."
      }
    ]
  },
  {
    "code": "NOI-02",
    "title": "One blow too loud",
    "title_ar": "ضربة صوت واحدة",
    "description": "A pile hammer, a nail gun beside the ear or a blast damages hearing in a single moment.",
    "description_ar": "مطرقة الخوازيق أو مسدس المسامير بجوار الأذن أو التفجير يتلف السمع في لحظة.",
    "controls": [
      {
        "type": "SUBSTITUTION",
        "title": "Press, drill or vibrate piles",
        "title_ar": "اكبس الخوازيق أو اثقبها بدل الطرق",
        "description": "And tighten bolts by hydraulic wrench instead of the impact gun.",
        "description_ar": "واربط المسامير بمفتاح هيدروليكي بدل مفتاح الدق."
      },
      {
        "type": "ENGINEERING",
        "title": "Pad between hammer and steel",
        "title_ar": "وسادة بين المطرقة والحديد",
        "description": "A worn cushion is heard across the site. Change it.",
        "description_ar": "الوسادة البالية تُسمع في الموقع كله. غيّرها."
      },
      {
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
    "title": "Warning not heard",
    "title_ar": "عدم سماع التحذير",
    "description": "The man with the breaker hears neither the reversing truck nor the shout.",
    "description_ar": "عامل الكسارة لا يسمع الشاحنة التي ترجع ولا الصراخ.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Flashing lamps beside the siren",
        "title_ar": "أضواء وامضة مع الصفارة",
        "description": "For fire alarm, cranes and reversing machines in loud areas.",
        "description_ar": "لإنذار الحريق والأوناش والمعدات التي ترجع في المناطق الصاخبة."
      },
      {
        "type": "ENGINEERING",
        "title": "Barriers between breaker and traffic",
        "title_ar": "حواجز بين الكسارة والمركبات",
        "description": "Whoever cannot hear must not depend on hearing.",
        "description_ar": "من لا يسمع يجب ألا يعتمد على سمعه."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "A mate who watches and taps",
        "title_ar": "زميل يراقب وينبه باللمس",
        "description": "From the front, with an agreed hand sign for stop.",
        "description_ar": "من الأمام، وبإشارة يد متفق عليها للتوقف."
      },
      {
        "type": "PPE",
        "title": "Not more damping than needed",
        "title_ar": "لا تعزل السمع أكثر من اللازم",
        "description": "Choose plugs that leave about 75 to 80 dB at the ear, or headsets with a radio.",
        "description_ar": "اختر سدادات تُبقي نحو 75 إلى 80 ديسيبل عند الأذن، أو سماعات بها لاسلكي."
      }
    ]
  },
  {
    "code": "NOI-04",
    "title": "Ear protection that does not protect",
    "title_ar": "واقيات أذن لا تحمي",
    "description": "Plugs half in, muffs over a cap or cotton wool leave the ear open, and the man thinks that he is safe.",
    "description_ar": "سدادة نصف داخلة أو سماعة فوق طاقية أو قطن عادي تترك الأذن مكشوفة، والعامل يظن أنه محمي.",
    "controls": [
      {
        "type": "ADMINISTRATIVE",
        "title": "Fit each person, one at a time",
        "title_ar": "اضبطها لكل شخص على حدة",
        "description": "Roll, pull the ear up, push in, hold for 30 seconds. A competent person looks at both ears.",
        "description_ar": "لف السدادة، واسحب الأذن لأعلى، وأدخلها واضغط 30 ثانية. ويراجع شخص مختص الأذنين."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "On before the noise, off after it",
        "title_ar": "البسها قبل الضوضاء واخلعها بعدها",
        "description": "Ten minutes without them in an hour lose most of the protection.",
        "description_ar": "عشر دقائق دونها في الساعة تضيع معظم الحماية."
      },
      {
        "type": "PPE",
        "title": "Two kinds to choose from",
        "title_ar": "نوعان للاختيار",
        "description": "At the gate of the loud area, dry and free. Plugs and muffs together above 105 dBA.",
        "description_ar": "عند مدخل المنطقة الصاخبة، جافة ومجانية. وفوق 105 ديسيبل سدادة وسماعة معًا."
      }
    ]
  },
  {
    "code": "NOI-05",
    "title": "Others in the noise",
    "title_ar": "ضوضاء تصيب الآخرين",
    "description": "The breaker's user wears muffs. The tilers beside him do not.",
    "description_ar": "عامل الكسارة يلبس سماعة، ومن يركبون البلاط بجواره لا يلبسونها.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Noise screen close to the source",
        "title_ar": "ساتر صوت قريب من المصدر",
        "description": "Heavy mats on a fence, taller than the machine and without gaps below.",
        "description_ar": "فرشات ثقيلة على سور أعلى من الآلة ودون فراغ من الأسفل."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Loud hours without other trades",
        "title_ar": "ساعات صاخبة دون أعمال أخرى",
        "description": "Set them in the daily plan, and tell the neighbours.",
        "description_ar": "حددها في خطة اليوم وأبلغ الجيران."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Signs where you must raise your voice",
        "title_ar": "لافتات حيث تضطر إلى رفع صوتك",
        "description": "If you have to shout at an arm's length, protection starts here.",
        "description_ar": "إذا اضطررت إلى الصراخ على بُعد ذراع فالحماية تبدأ من هنا."
      }
    ]
  },
  {
    "code": "NOI-06",
    "title": "Noise in closed rooms and tanks",
    "title_ar": "الضوضاء في الغرف المغلقة والخزانات",
    "description": "Bare walls throw the sound back. The same grinder is several times louder than outside.",
    "description_ar": "الجدران العارية ترد الصوت، فالجلاخة نفسها أعلى بأضعاف من الخارج.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Compressor and generator outside",
        "title_ar": "الضاغط والمولد في الخارج",
        "description": "Bring in hose and cable only.",
        "description_ar": "وأدخل الخرطوم والكابل فقط."
      },
      {
        "type": "ENGINEERING",
        "title": "Hang mats, damp the sheet",
        "title_ar": "علّق فرشات وثبّت الصاج",
        "description": "Sandbags or magnets on a steel plate stop it from ringing.",
        "description_ar": "أكياس رمل أو مغناطيس على لوح الصاج توقف رنينه."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Measure inside, not at the door",
        "title_ar": "قِس في الداخل وليس عند الباب",
        "description": "And count the hours by that reading.",
        "description_ar": "واحسب الساعات بهذه القراءة."
      }
    ]
  },
  {
    "code": "NOI-07",
    "title": "Air blown off beside the head",
    "title_ar": "تنفيس هواء بجوار الرأس",
    "description": "A safety valve or blow-down beside the walkway reaches 120 dB and makes people jump off ladders.",
    "description_ar": "صمام أمان أو تنفيس بجوار الممر يصل إلى 120 ديسيبل ويجعل الناس يقفزون عن السلالم.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Silencer on every vent",
        "title_ar": "كاتم صوت على كل تنفيس",
        "description": "Pointing up, away from ladders and walkways.",
        "description_ar": "موجه إلى أعلى بعيدًا عن السلالم والممرات."
      },
      {
        "type": "ENGINEERING",
        "title": "Quiet nozzles for blowing",
        "title_ar": "فوهات نفخ هادئة",
        "description": "An open pipe end is the loudest tool on site.",
        "description_ar": "طرف الماسورة المفتوح أعلى أداة صوتًا في الموقع."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Call before you vent",
        "title_ar": "نبّه قبل التنفيس",
        "description": "By radio and horn, and wait until the area is clear.",
        "description_ar": "باللاسلكي والبوق، وانتظر حتى تخلو المنطقة."
      }
    ]
  },
  {
    "code": "NOI-08",
    "title": "Damage noticed too late",
    "title_ar": "اكتشاف الضرر متأخرًا",
    "description": "When the family says that the television is too loud, a third of the hearing has gone.",
    "description_ar": "حين تقول الأسرة إن صوت التلفزيون عالٍ يكون ثلث السمع قد ضاع.",
    "controls": [
      {
        "type": "ADMINISTRATIVE",
        "title": "Hearing test before the first loud job",
        "title_ar": "اختبار سمع قبل أول عمل صاخب",
        "description": "And each year after, in the morning, after 14 quiet hours.",
        "description_ar": "ثم كل سنة، في الصباح وبعد 14 ساعة من الهدوء."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Ringing ears tonight: report tomorrow",
        "title_ar": "طنين الليلة: أبلغ غدًا",
        "description": "It means that today was too loud. Change the job, not just the plugs.",
        "description_ar": "معناه أن اليوم كان أعلى من اللازم. غيّر طريقة العمل وليس السدادات فقط."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Sudden deafness: doctor the same day",
        "title_ar": "صمم مفاجئ: طبيب في اليوم نفسه",
        "description": "Treatment helps in the first days only.",
        "description_ar": "العلاج يفيد في الأيام الأولى فقط."
      }
    ]
  }
]$$);
