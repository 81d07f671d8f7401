-- What burns and explodes.

select private.add_hazards('HOT_WORK', $$[
  {
    "code": "HOT-01",
    "title": "Sparks set the place on fire",
    "title_ar": "الشرر يشعل المكان",
    "description": "Sparks roll ten metres and glow in sawdust or lagging for an hour after the welder has left.",
    "description_ar": "الشرر يتدحرج عشرة أمتار ويبقى متوهجًا في النشارة أو العزل ساعة بعد انصراف اللحام.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "Weld it in the workshop",
        "title_ar": "الحم في الورشة",
        "description": "Or use bolts, clamps or a cold saw, and there is no fire to watch.",
        "description_ar": "أو استعمل المسامير أو القفيزات أو المنشار البارد، فلا يبقى حريق تراقبه."
      },
      {
        "type": "ENGINEERING",
        "title": "Clear 10.7 m around the work",
        "title_ar": "أخلِ 10.7 م حول العمل",
        "description": "Move everything that burns. What cannot move goes under fire blankets, and the floor is swept and wetted.",
        "description_ar": "أبعد كل ما يحترق، وغطِّ ما لا يتحرك ببطاطين حريق، واكنس الأرض وبللها."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Fire watch with hose, and 60 minutes after",
        "title_ar": "مراقب حريق ومعه خرطوم و60 دقيقة بعد العمل",
        "description": "He does nothing else, can reach the alarm, and stays at least one hour after the last spark.",
        "description_ar": "لا يعمل شيئًا آخر، وقريب من الإنذار، ويبقى ساعة على الأقل بعد آخر شرارة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Alarm and sprinklers back on",
        "title_ar": "أعد الإنذار والرشاشات",
        "description": "If a detector was covered, one named person uncovers it when the watch ends.",
        "description_ar": "إذا غُطي كاشف فهناك شخص باسمه يكشفه عند انتهاء المراقبة."
      }
    ]
  },
  {
    "code": "HOT-02",
    "title": "Fire on the other side of the wall",
    "title_ar": "حريق خلف الحائط أو تحت الأرضية",
    "description": "Heat goes through steel, and sparks through a pipe hole, into a room where nobody is looking.",
    "description_ar": "الحرارة تنتقل عبر الحديد، والشرر من فتحة ماسورة، إلى غرفة لا يراقبها أحد.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Plug holes within 10.7 m",
        "title_ar": "سد الفتحات في حدود 10.7 م",
        "description": "Floors, walls, ducts and drains, with fire blanket or wet sand.",
        "description_ar": "الأرضيات والجدران والمجاري والصرف، ببطانية حريق أو رمل مبلل."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Second watcher on the far side",
        "title_ar": "مراقب ثانٍ في الجهة الأخرى",
        "description": "For walls, decks and tanks, with a radio to the welder.",
        "description_ar": "للجدران والأسطح والخزانات، ومعه لاسلكي مع عامل اللحام."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Feel the panel before you start",
        "title_ar": "افحص ما خلف اللوح قبل البدء",
        "description": "Sandwich panels, foam and timber behind plaster burn inside, out of reach. Do not weld on them.",
        "description_ar": "ألواح الساندوتش والفوم والخشب خلف الجبس تحترق من الداخل حيث لا تصل المياه. لا تلحم عليها."
      }
    ]
  },
  {
    "code": "HOT-03",
    "title": "Drum, tank or pipe explodes",
    "title_ar": "انفجار برميل أو خزان أو ماسورة",
    "description": "A cupful of diesel left in an empty drum blows its lid through the roof when the torch touches it.",
    "description_ar": "فنجان سولار باقٍ في برميل فارغ يطير غطاءه من السقف عندما يلمسه اللهب.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "Buy a stand, do not cut a drum",
        "title_ar": "اشترِ حاملًا ولا تقص برميلًا",
        "description": "Barbecues, bins and ladders made of drums are where it happens.",
        "description_ar": "الشوايات وصناديق القمامة والسلالم المصنوعة من البراميل هي سبب هذه الحوادث."
      },
      {
        "type": "ENGINEERING",
        "title": "Clean, open and purge",
        "title_ar": "نظّف وافتح واطرد الأبخرة",
        "description": "Steam or wash it, take off every cover, blank the pipes, and fill with water or inert gas up to the cut.",
        "description_ar": "اغسله بالبخار أو الماء، وافتح كل الأغطية، وسد المواسير، واملأه ماءً أو غازًا خاملًا حتى خط القص."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Gas test now, not this morning",
        "title_ar": "اختبار غاز الآن وليس في الصباح",
        "description": "Inside, at top and bottom, right before the flame and after each break. Any reading means no flame.",
        "description_ar": "من الداخل، في الأعلى والأسفل، قبل اللهب مباشرة وبعد كل توقف. أي قراءة تعني لا لهب."
      }
    ]
  },
  {
    "code": "HOT-04",
    "title": "Flame runs back into the hose",
    "title_ar": "ارتداد اللهب في الخرطوم",
    "description": "It reaches the acetylene cylinder within a second, with a squeal from the torch as the only warning.",
    "description_ar": "يصل إلى أسطوانة الأستيلين في ثانية، وصفير البوري هو الإنذار الوحيد.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Arrestors at torch and regulators",
        "title_ar": "مانع ارتداد عند البوري والمنظمين",
        "description": "Four pieces, the right way round, changed after each flashback.",
        "description_ar": "أربع قطع في اتجاهها الصحيح، وتُستبدل بعد كل ارتداد."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Squeal or pop: close both torch valves",
        "title_ar": "صفير أو فرقعة: أغلق محبسي البوري",
        "description": "Oxygen first, then acetylene, then the cylinders. Look at the hoses before lighting again.",
        "description_ar": "الأكسجين أولًا ثم الأستيلين ثم الأسطوانتين. وافحص الخراطيم قبل الإشعال ثانية."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Purge each hose before lighting",
        "title_ar": "صرّف كل خرطوم قبل الإشعال",
        "description": "One after the other, in the open air, and light with a spark lighter, not a cigarette lighter.",
        "description_ar": "واحدًا بعد الآخر في الهواء الطلق، وأشعل بولاعة اللحام وليس ولاعة السجائر."
      }
    ]
  },
  {
    "code": "HOT-05",
    "title": "Clothes burn like paper in oxygen",
    "title_ar": "اشتعال الملابس في الأكسجين",
    "description": "A leaking torch left in a small room turns one spark into a burning man.",
    "description_ar": "بوري يسرّب في غرفة صغيرة يجعل شرارة واحدة تشعل العامل كله.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Torch and hoses out at each break",
        "title_ar": "أخرج البوري والخراطيم في كل راحة",
        "description": "Disconnected or outside. A closed torch valve leaks.",
        "description_ar": "مفصولة أو في الخارج، فمحبس البوري المغلق يسرّب."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Never use oxygen as air",
        "title_ar": "لا تستعمل الأكسجين بدل الهواء",
        "description": "Not to cool down, to dust off clothes, to start an engine or to freshen a tank.",
        "description_ar": "لا للتبريد ولا لتنظيف الملابس ولا لتشغيل محرك ولا لتهوية خزان."
      },
      {
        "type": "PPE",
        "title": "Cotton or leather, free of oil",
        "title_ar": "قطن أو جلد خالٍ من الزيت",
        "description": "No nylon, no lighter in the pocket, trousers outside the boots.",
        "description_ar": "لا نايلون، ولا ولاعة في الجيب، والبنطلون خارج الحذاء."
      }
    ]
  },
  {
    "code": "HOT-06",
    "title": "Poisoned by welding fumes",
    "title_ar": "التسمم بأدخنة اللحام",
    "description": "Zinc gives fever the same night, cadmium and some paints kill within days, and stainless steel gives cancer.",
    "description_ar": "الزنك يسبب حمى في الليلة نفسها، والكادميوم وبعض الدهانات تقتل خلال أيام، والاستانلس يسبب السرطان.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "Grind the coating off first",
        "title_ar": "أزل الطلاء أولًا",
        "description": "Bare metal for 10 cm on both sides of the weld, with a mask on.",
        "description_ar": "معدن مكشوف 10 سم على جانبي اللحام، مع لبس الكمامة."
      },
      {
        "type": "ENGINEERING",
        "title": "Suction at the arc",
        "title_ar": "شفط عند نقطة اللحام",
        "description": "The nozzle stands a hand's width from the weld, and moves with it.",
        "description_ar": "فوهة الشفط على بُعد شبر من اللحام وتتحرك معه."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Keep the head out of the plume",
        "title_ar": "أبعد رأسك عن عمود الدخان",
        "description": "Turn the piece or stand upwind, so that smoke passes in front of the helmet and not into it.",
        "description_ar": "لف القطعة أو قف عكس الريح، ليمر الدخان أمام القناع وليس داخله."
      },
      {
        "type": "PPE",
        "title": "Air-fed helmet in closed rooms",
        "title_ar": "قناع مغذى بالهواء في الغرف المغلقة",
        "description": "Paper masks do not hold gases.",
        "description_ar": "الكمامة الورقية لا تمنع الغازات."
      }
    ]
  },
  {
    "code": "HOT-07",
    "title": "Arc burns eyes and skin",
    "title_ar": "قوس اللحام يحرق العين والجلد",
    "description": "The helper who only held the piece cannot open his eyes that night.",
    "description_ar": "المساعد الذي أمسك القطعة فقط لا يستطيع فتح عينيه ليلًا.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Screens around the arc",
        "title_ar": "ستائر حول اللحام",
        "description": "Where others work or walk. No shiny sheets behind the welder.",
        "description_ar": "حيث يعمل الآخرون أو يمرون، ولا ألواح لامعة خلف عامل اللحام."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Helpers wear the filter too",
        "title_ar": "المساعد يلبس الفلتر أيضًا",
        "description": "Or they leave before the arc is struck. The welder calls it each time.",
        "description_ar": "أو يبتعد قبل بدء القوس، وينبه عامل اللحام في كل مرة."
      },
      {
        "type": "PPE",
        "title": "Shade 10 or darker for arc welding",
        "title_ar": "درجة 10 فأغمق للحام بالقوس",
        "description": "Sleeves down, collar closed, gloves to the elbow.",
        "description_ar": "الأكمام منزلة والياقة مغلقة والقفاز حتى الكوع."
      }
    ]
  },
  {
    "code": "HOT-08",
    "title": "Shock from the welding set",
    "title_ar": "صعق من ماكينة اللحام",
    "description": "80 V kill a man who lies sweating on steel and changes an electrode with a wet glove.",
    "description_ar": "80 فولت تقتل من يستلقي متعرقًا على الحديد ويغير السلك بقفاز مبلول.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Voltage reducer in wet or tight places",
        "title_ar": "مخفض جهد في الأماكن المبتلة والضيقة",
        "description": "It keeps the holder at a safe voltage until the arc is struck.",
        "description_ar": "يُبقي الماسك على جهد آمن حتى يبدأ القوس."
      },
      {
        "type": "ENGINEERING",
        "title": "Return clamp beside the weld",
        "title_ar": "كماشة الأرضي بجوار اللحام",
        "description": "On clean metal of the same piece. Through chains, bearings or rebar the current finds people.",
        "description_ar": "على معدن نظيف من القطعة نفسها. فالتيار المار عبر السلاسل أو حديد التسليح يصل إلى الناس."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Dry gloves, dry mat, no bare holder",
        "title_ar": "قفاز جاف وفرشة جافة وماسك معزول",
        "description": "Electrode out and set off when you put it down.",
        "description_ar": "أخرج السلك وأطفئ الماكينة كلما وضعت الماسك."
      }
    ]
  },
  {
    "code": "HOT-09",
    "title": "Cut piece falls",
    "title_ar": "سقوط القطعة المقصوصة",
    "description": "Hot steel drops on hoses, on people below or on the welder's own foot.",
    "description_ar": "الحديد الساخن يسقط على الخراطيم أو على من في الأسفل أو على قدم العامل.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Hold it before the last cut",
        "title_ar": "امسك القطعة قبل آخر قص",
        "description": "By crane, chain or tack weld. Hoses lie on the side that stays.",
        "description_ar": "بالونش أو السلسلة أو نقطة لحام، والخراطيم في الجهة الباقية."
      },
      {
        "type": "ENGINEERING",
        "title": "Blanket or tray under work at height",
        "title_ar": "بطانية أو صينية تحت العمل المرتفع",
        "description": "It catches slag and stubs above other people.",
        "description_ar": "توقف الخبث وبقايا الأسلاك فوق رؤوس الآخرين."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Write HOT on what stays behind",
        "title_ar": "اكتب «ساخن» على ما تتركه",
        "description": "Dark steel burns a hand for half an hour.",
        "description_ar": "الحديد الداكن يحرق اليد لمدة نصف ساعة."
      }
    ]
  }
]$$);

select private.add_hazards('FLAMMABLE_LIQUIDS', $$[
  {
    "code": "FLM-01",
    "title": "Vapour catches fire at a distance",
    "title_ar": "اشتعال الأبخرة من بعيد",
    "description": "Petrol and thinner vapour creeps along the floor to a heater, a switch or a cigarette, and the flame comes back.",
    "description_ar": "أبخرة البنزين والتنر تزحف على الأرض إلى دفاية أو مفتاح أو سيجارة، ثم تعود النار منها.",
    "controls": [
      {
        "type": "SUBSTITUTION",
        "title": "Take a product that does not burn",
        "title_ar": "اختر مادة لا تشتعل",
        "description": "Water-based paint, glue and degreaser do most jobs.",
        "description_ar": "الدهان واللاصق ومزيل الشحوم المائية تكفي لمعظم الأعمال."
      },
      {
        "type": "ENGINEERING",
        "title": "Flames and sparks 15.24 m away",
        "title_ar": "اللهب والشرر على بُعد 15.24 م",
        "description": "Welding, grinding, smoking, engines and site heaters, in all directions and on the floor below.",
        "description_ar": "اللحام والجلخ والتدخين والمحركات والدفايات، في كل الاتجاهات وفي الدور الأسفل."
      },
      {
        "type": "ENGINEERING",
        "title": "Air out at floor level",
        "title_ar": "شفط الهواء من مستوى الأرض",
        "description": "Fan and lamps of the explosion-proof kind, switched outside the room.",
        "description_ar": "مروحة وإضاءة من النوع المقاوم للانفجار، ومفاتيحها خارج الغرفة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Close the can after each pour",
        "title_ar": "أغلق العبوة بعد كل صب",
        "description": "An open tin gives off vapour all day. Rags go into a metal bin with a lid.",
        "description_ar": "العبوة المفتوحة تُخرج أبخرة طول اليوم، والخرق توضع في صندوق معدني بغطاء."
      }
    ]
  },
  {
    "code": "FLM-02",
    "title": "Static spark while pouring",
    "title_ar": "شرارة كهرباء ساكنة أثناء الصب",
    "description": "Fuel that runs through a plastic funnel or into a can on a truck bed charges up and lights itself.",
    "description_ar": "الوقود الذي يمر في قمع بلاستيك أو إلى عبوة فوق صندوق شاحنة يُشحن ويشتعل وحده.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Bond both containers, earth one",
        "title_ar": "اربط العبوتين بسلك وأرّض إحداهما",
        "description": "Clip on clean metal before the first drop and off after the last.",
        "description_ar": "المشبك على معدن نظيف قبل أول نقطة، ويُفك بعد آخر نقطة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Fill cans on the ground",
        "title_ar": "املأ العبوات على الأرض",
        "description": "With the nozzle touching the rim, and slowly until the end of the hose is covered.",
        "description_ar": "والفوهة ملامسة للحافة، وببطء حتى يُغمر طرفها."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Touch bare metal first",
        "title_ar": "المس معدنًا مكشوفًا أولًا",
        "description": "Away from the opening, after leaving a seat or taking off a jacket.",
        "description_ar": "بعيدًا عن الفتحة، بعد النزول من مقعد أو خلع سترة."
      }
    ]
  },
  {
    "code": "FLM-03",
    "title": "Transfer spills and burns",
    "title_ar": "انسكاب واشتعال أثناء النقل",
    "description": "A hose slips from the drum, and the burning pool spreads faster than the man at the pump can step back.",
    "description_ar": "يفلت الخرطوم من البرميل، فتنتشر البركة المشتعلة أسرع من خطوة عامل المضخة.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "More than 18.9 L: 7.62 m from others",
        "title_ar": "أكثر من 18.9 لتر: 7.62 م عن غيرها",
        "description": "Or behind a wall that resists fire for one hour, with a tray or kerb that holds the whole drum.",
        "description_ar": "أو خلف جدار يقاوم الحريق ساعة، مع حوض أو حافة تسع البرميل كله."
      },
      {
        "type": "ENGINEERING",
        "title": "Hand pump or tap that shuts itself",
        "title_ar": "مضخة يدوية أو حنفية تغلق وحدها",
        "description": "Never push fuel out with compressed air, and never wedge the nozzle open.",
        "description_ar": "لا تدفع الوقود بالهواء المضغوط أبدًا، ولا تثبت الفوهة مفتوحة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Stay at the pump, extinguisher open",
        "title_ar": "ابقَ عند المضخة والطفاية جاهزة",
        "description": "It stands upwind, 5 m away, where the fire will not be.",
        "description_ar": "توضع عكس الريح على بُعد 5 م، حيث لن تصل النار."
      }
    ]
  },
  {
    "code": "FLM-04",
    "title": "Too much kept in one room",
    "title_ar": "تخزين زائد في غرفة واحدة",
    "description": "A store full of thinner takes the building and the people upstairs with it.",
    "description_ar": "مخزن ممتلئ بالتنر يأخذ المبنى ومن في الأدوار العليا معه.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "Bring only what today needs",
        "title_ar": "أحضر حاجة اليوم فقط",
        "description": "Return the rest to the outside store before the shift ends.",
        "description_ar": "وأعد الباقي إلى المخزن الخارجي قبل نهاية الوردية."
      },
      {
        "type": "ENGINEERING",
        "title": "Over 94.6 L: into approved cabinets",
        "title_ar": "فوق 94.6 لتر: في خزائن معتمدة",
        "description": "At most 227 L in one cabinet, or 454 L of category 4, and no more than three cabinets in one area.",
        "description_ar": "227 لترًا على الأكثر في الخزانة، أو 454 لترًا من الفئة 4، ولا أكثر من ثلاث خزائن في منطقة واحدة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Nothing on stairs or by exits",
        "title_ar": "لا شيء على السلالم أو عند المخارج",
        "description": "Also no cans under benches and in site cabins where people sleep.",
        "description_ar": "ولا عبوات تحت الطاولات أو في كرفانات المبيت."
      }
    ]
  },
  {
    "code": "FLM-05",
    "title": "Outdoor drums burn and explode",
    "title_ar": "احتراق البراميل الخارجية وانفجارها",
    "description": "In the sun they swell and leak. Once the pile burns, drums fly 100 m.",
    "description_ar": "تنتفخ في الشمس وتسرّب، وإذا اشتعلت الرصة طارت البراميل 100 م.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "6.1 m from any building",
        "title_ar": "على بُعد 6.1 م من أي مبنى",
        "description": "At most 4,160 L in one pile, with a bund around it and a way for the fire engine.",
        "description_ar": "4160 لترًا على الأكثر في الرصة، حولها حوض احتواء ولها طريق لسيارة الإطفاء."
      },
      {
        "type": "ENGINEERING",
        "title": "Roof against sun, drain for rain",
        "title_ar": "مظلة من الشمس وتصريف للمطر",
        "description": "Open sides. The drain valve stays shut and is opened only for clean water.",
        "description_ar": "الجوانب مفتوحة، ومحبس التصريف مغلق ولا يُفتح إلا لمياه نظيفة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Cut dry grass, keep rubbish away",
        "title_ar": "أزل العشب الجاف والقمامة",
        "description": "Walk round it each week and turn leaking drums upright into a larger one.",
        "description_ar": "مُرّ حولها كل أسبوع، وضع البرميل الذي يسرّب قائمًا داخل برميل أكبر."
      }
    ]
  },
  {
    "code": "FLM-06",
    "title": "Refuelling a hot engine",
    "title_ar": "التموين والمحرك ساخن",
    "description": "Fuel on an exhaust burns at once, with the can in the man's hands.",
    "description_ar": "الوقود على العادم يشتعل فورًا والعبوة في يد العامل.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Safety can with spout and flame screen",
        "title_ar": "عبوة أمان بفوهة ومانع لهب",
        "description": "Holding 18.9 L at most. Water bottles and paint buckets are no fuel cans.",
        "description_ar": "سعتها 18.9 لتر على الأكثر. زجاجات المياه وجرادل الدهان ليست عبوات وقود."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Off, and ten minutes to cool",
        "title_ar": "أطفئ وانتظر عشر دقائق",
        "description": "Fill generators before the shift, not when the lights go out.",
        "description_ar": "املأ المولدات قبل الوردية وليس عند انقطاع النور."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Wipe the spill before you start it",
        "title_ar": "امسح المنسكب قبل التشغيل",
        "description": "Start three metres away from the filling place, with the cap closed.",
        "description_ar": "شغّل على بُعد ثلاثة أمتار من مكان التموين والغطاء مغلق."
      }
    ]
  },
  {
    "code": "FLM-07",
    "title": "Burning clothes",
    "title_ar": "اشتعال الملابس",
    "description": "Fuel used to light a fire, clean hands or wash tools soaks the sleeves, and the next spark finds them.",
    "description_ar": "الوقود المستعمل لإشعال نار أو غسل الأيدي والعدد يبلل الأكمام، وتجدها أول شرارة.",
    "controls": [
      {
        "type": "SUBSTITUTION",
        "title": "Hand cleaner at every tap",
        "title_ar": "منظف يدين عند كل حنفية",
        "description": "Then nobody needs petrol to get paint off.",
        "description_ar": "فلا يحتاج أحد إلى البنزين لإزالة الدهان."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Wet with fuel: clothes off, wash",
        "title_ar": "ابتلت الملابس بالوقود: اخلعها واغتسل",
        "description": "Before a cigarette, a car heater or the welding shop.",
        "description_ar": "قبل أي سيجارة أو دفاية سيارة أو ورشة لحام."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "On fire: stop, drop, roll",
        "title_ar": "اشتعلت ملابسك: قف وانبطح وتدحرج",
        "description": "Others use a fire blanket or water. Then cool the burn for 20 minutes with running water.",
        "description_ar": "ويستعمل الآخرون بطانية حريق أو ماء، ثم يُبرَّد الحرق 20 دقيقة بماء جارٍ."
      }
    ]
  },
  {
    "code": "FLM-08",
    "title": "Trapped in a burning store",
    "title_ar": "الانحباس في مخزن يحترق",
    "description": "The fire starts at the door where the drums are tapped, and there is no other way out.",
    "description_ar": "تبدأ النار عند الباب حيث تُفتح البراميل، ولا يوجد مخرج آخر.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Door opens outward, drums at the back",
        "title_ar": "الباب يفتح للخارج والبراميل في الداخل",
        "description": "Pour outside the store or on the side away from the exit.",
        "description_ar": "الصب خارج المخزن أو في الجهة البعيدة عن المخرج."
      },
      {
        "type": "ENGINEERING",
        "title": "Extinguisher within 3 m of the door",
        "title_ar": "طفاية في حدود 3 م من الباب",
        "description": "Outside it, foam or powder of rating 20-B, as soon as the room holds more than 227 L.",
        "description_ar": "من الخارج، رغوة أو بودرة بقدرة تناسب حرائق السوائل، متى زاد ما في الغرفة على 227 لترًا."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Bigger than a bucket: get out",
        "title_ar": "أكبر من جردل: اخرج",
        "description": "Shut the door, raise the alarm, count people. Never use water on burning fuel.",
        "description_ar": "أغلق الباب وأطلق الإنذار وعُدّ الأفراد. لا تستعمل الماء على وقود مشتعل أبدًا."
      }
    ]
  },
  {
    "code": "FLM-09",
    "title": "Overcome by solvent vapour",
    "title_ar": "الإغماء من أبخرة المذيبات",
    "description": "Painting a tank room or lift pit makes a man drunk first, then unconscious.",
    "description_ar": "دهان غرفة خزان أو بئر مصعد يجعل العامل كالسكران أولًا ثم يفقد وعيه.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Blow air in, draw vapour from below",
        "title_ar": "ادفع هواءً واسحب الأبخرة من الأسفل",
        "description": "Start before the tin is opened and go on until the paint is dry.",
        "description_ar": "قبل فتح العبوة وحتى يجف الدهان."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Never alone in pits and closed rooms",
        "title_ar": "لا أحد وحده في الآبار والغرف المغلقة",
        "description": "Headache or laughing means out into the air. Pits count as confined spaces.",
        "description_ar": "الصداع أو الضحك بلا سبب يعني الخروج إلى الهواء. والآبار تُعامل كأماكن محصورة."
      },
      {
        "type": "PPE",
        "title": "Mask with brown vapour filters",
        "title_ar": "قناع بفلتر أبخرة بني",
        "description": "Change them each shift. Dust masks hold no vapour.",
        "description_ar": "يُستبدل كل وردية، وكمامة الغبار لا تمنع الأبخرة."
      }
    ]
  }
]$$);

select private.add_hazards('GAS_CYLINDERS', $$[
  {
    "code": "CYL-01",
    "title": "Valve breaks off and the cylinder flies",
    "title_ar": "انكسار المحبس وانطلاق الأسطوانة",
    "description": "A falling cylinder that loses its valve goes through a block wall.",
    "description_ar": "الأسطوانة التي تسقط وينكسر محبسها تخترق جدارًا من الطوب.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Chained upright, always",
        "title_ar": "مربوطة قائمة دائمًا",
        "description": "On a trolley, in a rack or to a column, full ones and empty ones, also for five minutes.",
        "description_ar": "على عربة أو في حامل أو في عمود، الممتلئة والفارغة، ولو لخمس دقائق."
      },
      {
        "type": "ENGINEERING",
        "title": "Cap on whenever the regulator is off",
        "title_ar": "الغطاء مركب كلما فُك المنظم",
        "description": "Screwed down by hand to the last thread, before the cylinder is moved.",
        "description_ar": "مربوط باليد حتى آخر سن، قبل تحريك الأسطوانة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Roll it on a trolley, not on its side",
        "title_ar": "انقلها بعربة ولا تدحرجها نائمة",
        "description": "If it falls, jump back. Nobody catches 70 kg of steel.",
        "description_ar": "إن سقطت فابتعد، فلا أحد يمسك 70 كجم من الحديد."
      }
    ]
  },
  {
    "code": "CYL-02",
    "title": "Oxygen and fuel stored together",
    "title_ar": "تخزين الأكسجين مع غاز الوقود",
    "description": "One leaking propane valve, and the oxygen beside it turns a small fire into a blowtorch.",
    "description_ar": "محبس بروبان يسرّب والأكسجين بجواره يحول حريقًا صغيرًا إلى لهب قاطع.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "6.1 m apart, or a wall between",
        "title_ar": "6.1 م بينهما أو حائط",
        "description": "Non-burning, at least 1.53 m high and good for half an hour of fire. The same holds for wood, paint and fuel.",
        "description_ar": "لا يحترق، بارتفاع 1.53 م على الأقل ويقاوم النار نصف ساعة. وكذلك عن الخشب والدهان والوقود."
      },
      {
        "type": "ENGINEERING",
        "title": "Outdoor cage with a roof",
        "title_ar": "قفص خارجي بمظلة",
        "description": "Mesh sides let leaks blow away. Never in a container, basement or stairwell.",
        "description_ar": "جوانب من الشبك تبدد التسرب. وليس في حاوية أو بدروم أو بئر سلم."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Full, empty, oxygen, fuel: four signs",
        "title_ar": "أربع لافتات: ممتلئ وفارغ وأكسجين ووقود",
        "description": "People put cylinders where the sign is, so hang it before they arrive.",
        "description_ar": "الناس يضعون الأسطوانات حيث توجد اللافتة، فعلّقها قبل وصولها."
      }
    ]
  },
  {
    "code": "CYL-03",
    "title": "Heated cylinder explodes",
    "title_ar": "انفجار أسطوانة ساخنة",
    "description": "Acetylene goes on breaking down inside after the fire is out, and can explode hours later.",
    "description_ar": "الأستيلين يستمر في التحلل داخل الأسطوانة بعد إطفاء النار، وقد ينفجر بعد ساعات.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Shade, and away from slag and flame",
        "title_ar": "ظل وبُعد عن الخبث واللهب",
        "description": "Cylinders stand beside the work, never below it and never in the sun against a steel wall.",
        "description_ar": "توضع بجانب العمل وليس تحته، ولا تحت الشمس بجوار حائط صاج."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Fire or hot spot: run 200 m",
        "title_ar": "حريق أو سخونة: ابتعد 200 م",
        "description": "Alarm, everybody out, tell the fire brigade that it is acetylene. Cool it only from behind a wall.",
        "description_ar": "أطلق الإنذار وأخلِ الجميع وأخبر الإطفاء أنه أستيلين، ولا تبرده إلا من خلف جدار."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Never free a frozen valve with flame",
        "title_ar": "لا تسخن محبسًا متجمدًا باللهب",
        "description": "Warm water, not hot, and no hammer.",
        "description_ar": "ماء دافئ وليس ساخنًا، ودون شاكوش."
      }
    ]
  },
  {
    "code": "CYL-04",
    "title": "Oil meets oxygen",
    "title_ar": "ملامسة الزيت للأكسجين",
    "description": "Grease on a regulator explodes in the face as soon as the valve is opened.",
    "description_ar": "الشحم على المنظم ينفجر في الوجه بمجرد فتح المحبس.",
    "controls": [
      {
        "type": "ADMINISTRATIVE",
        "title": "No grease, no tape, clean hands",
        "title_ar": "لا شحم ولا تيفلون ويدان نظيفتان",
        "description": "Only fittings made for oxygen. A regulator that was on another gas never goes on oxygen.",
        "description_ar": "وصلات مخصصة للأكسجين فقط، والمنظم الذي استُعمل لغاز آخر لا يُركب على الأكسجين."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Crack, fit, then open slowly",
        "title_ar": "نفّس ثم ركّب ثم افتح ببطء",
        "description": "Blow dust out of the valve, back off the regulator screw, and open a quarter turn first.",
        "description_ar": "انفخ الغبار من المحبس، وأرخِ مسمار المنظم، وافتح ربع لفة أولًا."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Stand beside the regulator",
        "title_ar": "قف بجانب المنظم",
        "description": "Not before or behind it: gauge and screw leave in that direction.",
        "description_ar": "ليس أمامه ولا خلفه، ففي هذا الاتجاه ينطلق العداد والمسمار."
      }
    ]
  },
  {
    "code": "CYL-05",
    "title": "Gas fills a tank or closed room",
    "title_ar": "امتلاء خزان أو غرفة مغلقة بالغاز",
    "description": "A hose left inside over lunch is enough for the explosion at one o'clock.",
    "description_ar": "خرطوم متروك في الداخل وقت الغداء يكفي لانفجار عند العودة.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "Cylinders stay outside confined spaces",
        "title_ar": "الأسطوانات خارج الأماكن المحصورة",
        "description": "Only hoses go in, and they come out or are disconnected at each break.",
        "description_ar": "تدخل الخراطيم فقط، وتُخرج أو تُفصل في كل راحة."
      },
      {
        "type": "ENGINEERING",
        "title": "Shut-off at the entrance",
        "title_ar": "محبس قطع عند المدخل",
        "description": "The attendant can close both gases without going in.",
        "description_ar": "يستطيع المراقب غلق الغازين دون أن يدخل."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Soapy water on every joint",
        "title_ar": "ماء وصابون على كل وصلة",
        "description": "After each cylinder change. Never look for a leak with a flame.",
        "description_ar": "بعد كل تبديل أسطوانة. لا تبحث عن التسرب باللهب أبدًا."
      }
    ]
  },
  {
    "code": "CYL-06",
    "title": "Hose bursts or burns",
    "title_ar": "انفجار الخرطوم أو احتراقه",
    "description": "Wire-tied joints and taped cuts let go at the torch, in front of the chest.",
    "description_ar": "الوصلات المربوطة بسلك والجروح الملفوفة بشريط تنفلت عند البوري أمام الصدر.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Crimped ends and flashback arrestors",
        "title_ar": "أطراف مكبوسة وموانع ارتداد",
        "description": "Red for fuel, the other colour for oxygen, of one length and not joined from pieces.",
        "description_ar": "الأحمر للوقود واللون الآخر للأكسجين، قطعة واحدة دون وصلات."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Look along it at the start of each shift",
        "title_ar": "افحصه كله في بداية كل وردية",
        "description": "Bend it by hand. Cracks, burns and soft spots end its use today.",
        "description_ar": "اثنه بيدك. الشروخ والحروق والمواضع الطرية تنهي استعماله اليوم."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "After a flashback: test or throw away",
        "title_ar": "بعد ارتداد اللهب: اختبار أو إتلاف",
        "description": "Twice its working pressure and at least 300 psi, by a workshop that can.",
        "description_ar": "بضعف ضغط تشغيله وبما لا يقل عن 300 رطل للبوصة المربعة، في ورشة مؤهلة."
      }
    ]
  },
  {
    "code": "CYL-07",
    "title": "Acetylene used lying down or too hard",
    "title_ar": "أستيلين من أسطوانة نائمة أو بضغط زائد",
    "description": "Above 15 psi it can explode without air, and a lying cylinder spits liquid into the hose.",
    "description_ar": "فوق 15 رطلًا للبوصة قد ينفجر دون هواء، والأسطوانة النائمة تدفع سائلًا في الخرطوم.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Regulator for acetylene, red line kept",
        "title_ar": "منظم أستيلين ولا تتجاوز الخط الأحمر",
        "description": "Two cylinders on a manifold when one torch needs more gas.",
        "description_ar": "أسطوانتان على مجمّع إذا احتاج البوري إلى غاز أكثر."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Stand it up and wait",
        "title_ar": "أوقفها وانتظر",
        "description": "If it came lying down, use it after it has stood for some hours.",
        "description_ar": "إذا وصلت نائمة فاستعملها بعد أن تقف عدة ساعات."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Key stays on the valve",
        "title_ar": "المفتاح يبقى على المحبس",
        "description": "Open it one turn only, so that anyone can close it in a second.",
        "description_ar": "افتحه لفة واحدة فقط ليغلقه أي شخص في ثانية."
      }
    ]
  },
  {
    "code": "CYL-08",
    "title": "Cylinder falls from the crane",
    "title_ar": "سقوط أسطوانة من الونش",
    "description": "Round and smooth, it slides out of a sling and drops like a bomb.",
    "description_ar": "مستديرة وملساء، فتنزلق من الحبل وتسقط كالقنبلة.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Lift in a cage with a gate",
        "title_ar": "ارفعها في قفص له بوابة",
        "description": "Strapped inside. Never by cap, valve, magnet or a choked sling.",
        "description_ar": "ومربوطة داخله. وليس من الغطاء أو المحبس أو بمغناطيس أو بحبل خانق."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Regulators off before the lift",
        "title_ar": "فك المنظمات قبل الرفع",
        "description": "Caps on, and the ground below is closed as for any other load.",
        "description_ar": "الأغطية مركبة والأرض تحتها مغلقة كأي حمل آخر."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Upright on an open truck",
        "title_ar": "قائمة على شاحنة مكشوفة",
        "description": "Tied to the headboard. In a closed van a leak kills the driver or blows up when he locks it by remote.",
        "description_ar": "مربوطة خلف الكابينة. التسرب في سيارة مغلقة يقتل السائق أو ينفجر مع قفلها بالريموت."
      }
    ]
  },
  {
    "code": "CYL-09",
    "title": "Suffocated by argon, nitrogen or CO2",
    "title_ar": "الاختناق بالأرجون أو النيتروجين",
    "description": "They have no smell and give no warning. Two breaths are enough.",
    "description_ar": "غازات بلا رائحة ولا إنذار، ونفسان منها يكفيان للإغماء.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Store and vent in the open",
        "title_ar": "خزّن ونفّس في الهواء الطلق",
        "description": "Lead the purge gas out of pipes and rooms by a hose, never into a pit.",
        "description_ar": "أخرج غاز الطرد من المواسير والغرف بخرطوم، وليس إلى حفرة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Oxygen meter on the chest",
        "title_ar": "جهاز قياس أكسجين على الصدر",
        "description": "In pits, cold rooms and pipes under purge. Out below 19.5%.",
        "description_ar": "في الحفر وغرف التبريد والمواسير التي تُطرد بالغاز. اخرج تحت 19.5%."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Man down: do not run in",
        "title_ar": "شخص ساقط: لا تدخل مسرعًا",
        "description": "Close the gas, open doors, call rescue with breathing sets. The second one in dies beside the first.",
        "description_ar": "أغلق الغاز وافتح الأبواب واطلب الإنقاذ بأجهزة تنفس. من يدخل بعده يموت بجواره."
      }
    ]
  },
  {
    "code": "CYL-10",
    "title": "Wrong gas connected",
    "title_ar": "توصيل غاز خاطئ",
    "description": "Oxygen instead of air or nitrogen turns a pressure test into an explosion.",
    "description_ar": "الأكسجين بدل الهواء أو النيتروجين يحول اختبار الضغط إلى انفجار.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "No adaptors between gases",
        "title_ar": "لا محولات بين الغازات",
        "description": "If the thread does not fit, it is the wrong cylinder.",
        "description_ar": "إذا لم يركب السن فهي الأسطوانة الخطأ."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Read the label, not the colour",
        "title_ar": "اقرأ الملصق وليس اللون",
        "description": "Colours differ from country to country. No label: back to the supplier, unopened.",
        "description_ar": "الألوان تختلف من بلد إلى بلد. لا ملصق: أعدها إلى المورد دون فتح."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Second person checks before a test",
        "title_ar": "شخص ثانٍ يراجع قبل الاختبار",
        "description": "He reads gas and pressure aloud, and the pipe is tested with water where it can be.",
        "description_ar": "يقرأ نوع الغاز والضغط بصوت عالٍ، وتُختبر الماسورة بالماء متى أمكن."
      }
    ]
  }
]$$);
