-- What burns and explodes.

select private.add_hazards('HOT_WORK', $$[
  {
    "code": "HOT-01",
    "severity": 5,
    "title": "Sparks set the place on fire",
    "title_ar": "الشرر يشعل المكان",
    "description": "Sparks roll ten metres and glow in sawdust or lagging for an hour after the welder has left.",
    "description_ar": "الشرر يتدحرج عشرة أمتار ويبقى متوهجًا في النشارة أو العزل ساعة بعد انصراف عامل اللحام.",
    "controls": [
      {
        "code": "HOT-01-1",
        "type": "ELIMINATION",
        "title": "Weld in the workshop, or bolt it",
        "title_ar": "الحم في الورشة أو اربط بالمسامير",
        "description": "Clamps or a cold saw do as well. Without a flame there is nothing to watch.",
        "description_ar": "القفيزات أو المنشار البارد تكفي أيضًا، فلا لهب ولا حريق تراقبه."
      },
      {
        "code": "HOT-01-2",
        "type": "ENGINEERING",
        "title": "Clear what burns out of the safety circle",
        "title_ar": "أخلِ دائرة الأمان من كل ما يحترق",
        "description": "As wide as the radius set for this work. What cannot move goes under fire blankets. Sweep the floor and wet it.",
        "description_ar": "بنصف القطر المقرر لهذا العمل. ما لا يتحرك يُغطى ببطاطين حريق، والأرض تُكنس وتُبلل."
      },
      {
        "code": "HOT-01-3",
        "type": "ADMINISTRATIVE",
        "title": "Fire watch with hose, also after the work",
        "title_ar": "مراقب حريق بخرطوم، وبعد العمل أيضًا",
        "description": "With no other job, close to the alarm, for the whole time set for this work after the last spark.",
        "description_ar": "لا عمل له غير ذلك، وقريب من الإنذار، ويبقى بعد آخر شرارة المدة المقررة لهذا العمل كاملة."
      },
      {
        "code": "HOT-01-4",
        "type": "ADMINISTRATIVE",
        "title": "Covered detectors and sprinklers back on",
        "title_ar": "أعد تشغيل الكواشف والرشاشات المغطاة",
        "description": "One named person uncovers them when the watch ends.",
        "description_ar": "شخص محدد بالاسم يكشفها عند انتهاء المراقبة."
      }
    ]
  },
  {
    "code": "HOT-02",
    "severity": 5,
    "title": "Fire on the other side of the wall",
    "title_ar": "حريق خلف الحائط أو تحت الأرضية",
    "description": "Heat goes through steel, and sparks through a pipe hole, into a room where nobody is looking.",
    "description_ar": "الحرارة تنتقل عبر الحديد، والشرر من فتحة ماسورة، إلى غرفة لا يراقبها أحد.",
    "controls": [
      {
        "code": "HOT-02-1",
        "type": "ENGINEERING",
        "title": "Plug holes in floor and walls around you",
        "title_ar": "سد فتحات الأرض والجدران من حولك",
        "description": "In the whole safety circle. Close ducts and drains too, with fire blanket or wet sand.",
        "description_ar": "في دائرة الأمان كلها. أغلق المجاري والصرف أيضًا، ببطانية حريق أو رمل مبلل."
      },
      {
        "code": "HOT-02-2",
        "type": "ADMINISTRATIVE",
        "title": "Second fire watch on the far side",
        "title_ar": "مراقب حريق ثانٍ في الجهة الأخرى",
        "description": "For walls, decks and tanks, with a radio to the welder.",
        "description_ar": "للجدران والأسطح والخزانات، ومعه لاسلكي مع عامل اللحام."
      },
      {
        "code": "HOT-02-3",
        "type": "ADMINISTRATIVE",
        "title": "No welding on sandwich panels",
        "title_ar": "لا لحام على ألواح الساندوتش",
        "description": "Foam, and timber behind plaster, burn inside where no water reaches. Look behind each panel first.",
        "description_ar": "الفوم والخشب خلف الجبس يحترقان من الداخل حيث لا تصل المياه. انظر خلف كل لوح أولًا."
      }
    ]
  },
  {
    "code": "HOT-03",
    "severity": 5,
    "title": "Drum, tank or pipe explodes",
    "title_ar": "انفجار برميل أو خزان أو ماسورة",
    "description": "A cupful of diesel left in an empty drum blows its lid through the roof when the torch touches it.",
    "description_ar": "فنجان سولار باقٍ في برميل فارغ يطير غطاءه من السقف عندما يلمسه اللهب.",
    "controls": [
      {
        "code": "HOT-03-1",
        "type": "ELIMINATION",
        "title": "Never make things out of old drums",
        "title_ar": "لا تصنع شيئًا من براميل قديمة",
        "description": "Barbecues, bins and trestles cut from drums are where it happens. Buy them.",
        "description_ar": "الشوايات وصناديق القمامة والحوامل المقصوصة من البراميل هي سبب هذه الحوادث. اشترها جاهزة."
      },
      {
        "code": "HOT-03-2",
        "type": "ENGINEERING",
        "title": "Clean, open and purge before cutting",
        "title_ar": "نظّف وافتح واطرد الأبخرة قبل القص",
        "description": "Steam or wash it, take off every cover, blank the pipes, and fill with water or inert gas up to the cut.",
        "description_ar": "اغسله بالبخار أو الماء، وافتح كل الأغطية، وسد المواسير، واملأه ماءً أو غازًا خاملًا حتى خط القص."
      },
      {
        "code": "HOT-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Gas test inside right before the flame",
        "title_ar": "اختبار غاز في الداخل قبل اللهب مباشرة",
        "description": "At top and bottom, and again after each break. Any reading means no flame.",
        "description_ar": "في الأعلى والأسفل، ويعاد بعد كل توقف. أي قراءة تعني لا لهب."
      }
    ]
  },
  {
    "code": "HOT-04",
    "severity": 5,
    "title": "Flame runs back into the hose",
    "title_ar": "ارتداد اللهب في الخرطوم",
    "description": "It reaches the acetylene cylinder within a second, with a squeal from the torch as the only warning.",
    "description_ar": "يصل إلى أسطوانة الأستيلين في ثانية، وصفير البوري هو الإنذار الوحيد.",
    "controls": [
      {
        "code": "HOT-04-1",
        "type": "ENGINEERING",
        "title": "Flashback arrestors at torch and regulators",
        "title_ar": "مانع ارتداد لهب عند البوري والمنظمين",
        "description": "Four pieces, the right way round, changed after each flashback.",
        "description_ar": "أربع قطع في اتجاهها الصحيح، وتُستبدل بعد كل ارتداد."
      },
      {
        "code": "HOT-04-2",
        "type": "ADMINISTRATIVE",
        "title": "Torch squeals or pops: close both valves",
        "title_ar": "صفير أو فرقعة في البوري: أغلق المحبسين",
        "description": "Oxygen first, then acetylene, then the cylinders. Look at the hoses before lighting again.",
        "description_ar": "الأكسجين أولًا ثم الأستيلين ثم الأسطوانتين. وافحص الخراطيم قبل الإشعال ثانية."
      },
      {
        "code": "HOT-04-3",
        "type": "ADMINISTRATIVE",
        "title": "Purge each hose before lighting the torch",
        "title_ar": "صرّف كل خرطوم قبل إشعال البوري",
        "description": "One after the other, in the open air, and light with a spark lighter, not a cigarette lighter.",
        "description_ar": "واحدًا بعد الآخر في الهواء الطلق، وأشعل بولاعة اللحام وليس ولاعة السجائر."
      }
    ]
  },
  {
    "code": "HOT-05",
    "severity": 5,
    "title": "Clothes burn like paper in oxygen",
    "title_ar": "اشتعال الملابس في الأكسجين",
    "description": "A leaking torch left in a small room turns one spark into a body in flames.",
    "description_ar": "بوري يسرّب في غرفة صغيرة يجعل شرارة واحدة تشعل العامل كله.",
    "controls": [
      {
        "code": "HOT-05-1",
        "type": "ENGINEERING",
        "title": "Torch and hoses out at each break",
        "title_ar": "أخرج البوري والخراطيم في كل راحة",
        "description": "Disconnected or outside. A closed torch valve leaks.",
        "description_ar": "مفصولة أو في الخارج، فمحبس البوري المغلق يسرّب."
      },
      {
        "code": "HOT-05-2",
        "type": "ADMINISTRATIVE",
        "title": "Never use oxygen as air",
        "title_ar": "لا تستعمل الأكسجين بدل الهواء",
        "description": "Not to cool down, to dust off clothes, to start an engine or to freshen a tank.",
        "description_ar": "لا للتبريد ولا لتنظيف الملابس ولا لتشغيل محرك ولا لتهوية خزان."
      },
      {
        "code": "HOT-05-3",
        "type": "PPE",
        "title": "Cotton or leather clothes, free of oil",
        "title_ar": "ملابس قطن أو جلد خالية من الزيت",
        "description": "No nylon, no lighter in the pocket, trousers outside the boots.",
        "description_ar": "لا نايلون، ولا ولاعة في الجيب، والبنطلون خارج الحذاء."
      }
    ]
  },
  {
    "code": "HOT-06",
    "severity": 5,
    "title": "Poisoned by welding fumes",
    "title_ar": "التسمم بأدخنة اللحام",
    "description": "Zinc gives fever the same night, cadmium and some paints kill within days, and stainless fumes cause cancer.",
    "description_ar": "الزنك يسبب حمى في الليلة نفسها، والكادميوم وبعض الدهانات تقتل خلال أيام، والاستانلس يسبب السرطان.",
    "controls": [
      {
        "code": "HOT-06-1",
        "type": "ELIMINATION",
        "title": "Grind paint and zinc off before welding",
        "title_ar": "أزل الدهان والزنك قبل اللحام",
        "description": "Bare metal for 10 cm on both sides of the weld, with a mask on.",
        "description_ar": "معدن مكشوف 10 سم على جانبي اللحام، مع لبس الكمامة."
      },
      {
        "code": "HOT-06-2",
        "type": "ENGINEERING",
        "title": "Suction nozzle at the arc",
        "title_ar": "فوهة شفط عند نقطة اللحام",
        "description": "A hand's width from the weld, and moved along with it.",
        "description_ar": "على بُعد شبر من اللحام وتتحرك معه."
      },
      {
        "code": "HOT-06-3",
        "type": "ADMINISTRATIVE",
        "title": "Keep the head out of the smoke",
        "title_ar": "أبعد رأسك عن الدخان",
        "description": "Turn the piece or stand upwind, so that smoke passes in front of the helmet and not into it.",
        "description_ar": "لف القطعة أو قف والريح في ظهرك، ليمر الدخان أمام القناع وليس داخله."
      },
      {
        "code": "HOT-06-4",
        "type": "PPE",
        "title": "Air-fed welding helmet in closed rooms",
        "title_ar": "قناع لحام مغذى بالهواء في الغرف المغلقة",
        "description": "Paper masks do not hold gases.",
        "description_ar": "الكمامة الورقية لا تمنع الغازات."
      }
    ]
  },
  {
    "code": "HOT-07",
    "severity": 3,
    "title": "Arc burns eyes and skin",
    "title_ar": "قوس اللحام يحرق العين والجلد",
    "description": "The helper who only held the piece lies awake with burning eyes that night.",
    "description_ar": "المساعد الذي أمسك القطعة فقط لا ينام ليلته من حرقة عينيه.",
    "controls": [
      {
        "code": "HOT-07-1",
        "type": "ENGINEERING",
        "title": "Screens around the arc",
        "title_ar": "ستائر حول اللحام",
        "description": "Where others work or walk. No shiny sheets behind the welder.",
        "description_ar": "حيث يعمل الآخرون أو يمرون، ولا ألواح لامعة خلف عامل اللحام."
      },
      {
        "code": "HOT-07-2",
        "type": "ADMINISTRATIVE",
        "title": "Helpers wear the welding filter too",
        "title_ar": "المساعد يلبس فلتر اللحام أيضًا",
        "description": "Those without one leave before the arc is struck. The welder calls it out each time.",
        "description_ar": "من لا يلبسه يبتعد قبل بدء القوس، وينبه عامل اللحام في كل مرة."
      },
      {
        "code": "HOT-07-3",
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
    "severity": 5,
    "title": "Shock from the welding set",
    "title_ar": "صعق من ماكينة اللحام",
    "description": "80 V kills someone who lies sweating on steel and changes an electrode with a wet glove.",
    "description_ar": "80 فولت تقتل من يستلقي متعرقًا على الحديد ويغير السلك بقفاز مبلول.",
    "controls": [
      {
        "code": "HOT-08-1",
        "type": "ENGINEERING",
        "title": "Voltage reducer in wet or tight places",
        "title_ar": "مخفض جهد في الأماكن المبتلة والضيقة",
        "description": "It keeps the holder at a safe voltage until the arc is struck.",
        "description_ar": "يُبقي الماسك على جهد آمن حتى يبدأ القوس."
      },
      {
        "code": "HOT-08-2",
        "type": "ENGINEERING",
        "title": "Welding return clamp beside the weld",
        "title_ar": "كماشة الأرضي بجوار اللحام",
        "description": "On clean metal of the same piece. Through chains, bearings or rebar the current finds people.",
        "description_ar": "على معدن نظيف من القطعة نفسها. فالتيار المار عبر السلاسل أو حديد التسليح يصل إلى الناس."
      },
      {
        "code": "HOT-08-3",
        "type": "ADMINISTRATIVE",
        "title": "Dry gloves, dry mat, insulated holder",
        "title_ar": "قفاز جاف وفرشة جافة وماسك معزول",
        "description": "Electrode out and set off whenever the holder is put down.",
        "description_ar": "أخرج السلك وأطفئ الماكينة كلما وضعت الماسك."
      }
    ]
  },
  {
    "code": "HOT-09",
    "severity": 5,
    "title": "Cut piece falls",
    "title_ar": "سقوط القطعة المقصوصة",
    "description": "Hot steel drops on hoses, on people below or on the welder's own foot.",
    "description_ar": "الحديد الساخن يسقط على الخراطيم أو على من في الأسفل أو على قدم العامل.",
    "controls": [
      {
        "code": "HOT-09-1",
        "type": "ENGINEERING",
        "title": "Hold the piece before the last cut",
        "title_ar": "امسك القطعة قبل آخر قص",
        "description": "By crane, chain or tack weld. Hoses lie on the side that stays.",
        "description_ar": "بالونش أو السلسلة أو نقطة لحام، والخراطيم في الجهة الباقية."
      },
      {
        "code": "HOT-09-2",
        "type": "ENGINEERING",
        "title": "Blanket or tray under hot work at height",
        "title_ar": "بطانية أو صينية تحت اللحام المرتفع",
        "description": "It catches slag and stubs above other people.",
        "description_ar": "توقف الخبث وبقايا الأسلاك فوق رؤوس الآخرين."
      },
      {
        "code": "HOT-09-3",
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
    "severity": 5,
    "title": "Vapour catches fire at a distance",
    "title_ar": "اشتعال الأبخرة من بعيد",
    "description": "Petrol and thinner vapour creeps along the floor to a heater, a switch or a cigarette, and the flame comes back.",
    "description_ar": "أبخرة البنزين والتنر تزحف على الأرض إلى دفاية أو مفتاح أو سيجارة، ثم تعود النار منها.",
    "controls": [
      {
        "code": "FLM-01-1",
        "type": "SUBSTITUTION",
        "title": "Use products that do not burn",
        "title_ar": "استعمل مواد لا تشتعل",
        "description": "Water-based paint, glue and degreaser do most jobs.",
        "description_ar": "الدهان واللاصق ومزيل الشحوم المائية تكفي لمعظم الأعمال."
      },
      {
        "code": "FLM-01-2",
        "type": "ENGINEERING",
        "title": "Flames and sparks outside the safe distance",
        "title_ar": "اللهب والشرر خارج مسافة الأمان",
        "description": "The one set for this work, in all directions and on the floor below: welding, grinding, smoking, engines and site heaters.",
        "description_ar": "المسافة المقررة لهذا العمل، في كل الاتجاهات وفي الدور الأسفل: اللحام والجلخ والتدخين والمحركات والدفايات."
      },
      {
        "code": "FLM-01-3",
        "type": "ENGINEERING",
        "title": "Draw vapour off at floor level",
        "title_ar": "شفط الأبخرة من مستوى الأرض",
        "description": "With a fan and lamps of the explosion-proof kind, switched outside the room.",
        "description_ar": "بمروحة وإضاءة من النوع المقاوم للانفجار، ومفاتيحها خارج الغرفة."
      },
      {
        "code": "FLM-01-4",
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
    "severity": 5,
    "title": "Static spark while pouring",
    "title_ar": "شرارة كهرباء ساكنة أثناء الصب",
    "description": "Fuel that runs through a plastic funnel or into a can on a truck bed charges up and lights itself.",
    "description_ar": "الوقود الذي يمر في قمع بلاستيك أو إلى عبوة فوق صندوق شاحنة يُشحن ويشتعل وحده.",
    "controls": [
      {
        "code": "FLM-02-1",
        "type": "ENGINEERING",
        "title": "Bond both containers and earth one",
        "title_ar": "اربط العبوتين بسلك وأرّض إحداهما",
        "description": "Clip on clean metal before the first drop and off after the last.",
        "description_ar": "المشبك على معدن نظيف قبل أول نقطة، ويُفك بعد آخر نقطة."
      },
      {
        "code": "FLM-02-2",
        "type": "ADMINISTRATIVE",
        "title": "Fill fuel cans on the ground",
        "title_ar": "املأ عبوات الوقود على الأرض",
        "description": "The nozzle touches the rim. Pour slowly until its end is covered.",
        "description_ar": "الفوهة ملامسة للحافة، والصب بطيء حتى يُغمر طرفها."
      },
      {
        "code": "FLM-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Touch bare metal before opening a can",
        "title_ar": "المس معدنًا مكشوفًا قبل فتح العبوة",
        "description": "Do it after leaving a seat or taking off a jacket, away from the opening.",
        "description_ar": "بعد النزول من مقعد أو خلع سترة، وبعيدًا عن الفتحة."
      }
    ]
  },
  {
    "code": "FLM-03",
    "severity": 5,
    "title": "Transfer spills and burns",
    "title_ar": "انسكاب واشتعال أثناء النقل",
    "description": "A hose slips from the drum, and the burning pool spreads faster than anyone at the pump can step back.",
    "description_ar": "يفلت الخرطوم من البرميل، فتنتشر البركة المشتعلة أسرع من خطوة عامل المضخة.",
    "controls": [
      {
        "code": "FLM-03-1",
        "type": "ENGINEERING",
        "title": "Transfers over 18.9 L: 7.62 m from other work",
        "title_ar": "نقل أكثر من 18.9 لتر: 7.62 م عن بقية الأعمال",
        "description": "A wall that resists fire for one hour does as well. A tray or kerb holds the whole drum.",
        "description_ar": "يكفي أيضًا جدار يقاوم الحريق ساعة. وتحت البرميل حوض يسع ما فيه كله."
      },
      {
        "code": "FLM-03-2",
        "type": "ENGINEERING",
        "title": "Pump or tap that closes by itself",
        "title_ar": "مضخة أو حنفية تغلق وحدها",
        "description": "Never push fuel out with compressed air, and never wedge the nozzle open.",
        "description_ar": "لا تدفع الوقود بالهواء المضغوط أبدًا، ولا تثبت الفوهة مفتوحة."
      },
      {
        "code": "FLM-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Stay at the pump, extinguisher at hand",
        "title_ar": "ابقَ عند المضخة والطفاية قريبة",
        "description": "It stands upwind, 5 m away, where the fire will not be.",
        "description_ar": "توضع في الجهة التي تهب منها الريح على بُعد 5 م، حيث لن تصل النار."
      }
    ]
  },
  {
    "code": "FLM-04",
    "severity": 5,
    "title": "Too much kept in one room",
    "title_ar": "تخزين زائد في غرفة واحدة",
    "description": "A store full of thinner takes the building and the people upstairs with it.",
    "description_ar": "مخزن ممتلئ بالتنر يأخذ المبنى ومن في الأدوار العليا معه.",
    "controls": [
      {
        "code": "FLM-04-1",
        "type": "ELIMINATION",
        "title": "Bring only today's fuel and paint inside",
        "title_ar": "أدخل وقود اليوم ودهانه فقط",
        "description": "Return the rest to the outside store before the shift ends.",
        "description_ar": "أعد الباقي إلى المخزن الخارجي قبل نهاية الوردية."
      },
      {
        "code": "FLM-04-2",
        "type": "ENGINEERING",
        "title": "Over 94.6 L in a room: approved cabinets",
        "title_ar": "فوق 94.6 لتر في غرفة: خزائن معتمدة",
        "description": "At most 227 L in one cabinet, or 454 L of category 4, and no more than three cabinets in one area.",
        "description_ar": "227 لترًا على الأكثر في الخزانة، أو 454 لترًا من الفئة 4، ولا أكثر من ثلاث خزائن في منطقة واحدة."
      },
      {
        "code": "FLM-04-3",
        "type": "ADMINISTRATIVE",
        "title": "No flammables on stairs or by exits",
        "title_ar": "لا سوائل قابلة للاشتعال على السلالم والمخارج",
        "description": "Keep cans out from under benches and away from cabins where people sleep.",
        "description_ar": "أبعد العبوات عن أسفل الطاولات وعن كرفانات المبيت."
      }
    ]
  },
  {
    "code": "FLM-05",
    "severity": 5,
    "title": "Outdoor drums burn and explode",
    "title_ar": "احتراق البراميل الخارجية وانفجارها",
    "description": "In the sun they swell and leak. Once the pile burns, drums fly 100 m.",
    "description_ar": "تنتفخ في الشمس وتسرّب، وإذا اشتعلت الرصة طارت البراميل 100 م.",
    "controls": [
      {
        "code": "FLM-05-1",
        "type": "ENGINEERING",
        "title": "Drums at least 6.1 m from any building",
        "title_ar": "البراميل على 6.1 م من أي مبنى على الأقل",
        "description": "At most 4,160 L in one pile, with a bund around it and a way for the fire engine.",
        "description_ar": "4160 لترًا على الأكثر في الرصة، حولها حوض احتواء ولها طريق لسيارة الإطفاء."
      },
      {
        "code": "FLM-05-2",
        "type": "ENGINEERING",
        "title": "Roof over drums, drain valve shut",
        "title_ar": "مظلة فوق البراميل ومحبس الصرف مغلق",
        "description": "Open sides, and the bund is drained only when there is clean water in it.",
        "description_ar": "جوانبها مفتوحة، ولا يُصرّف الحوض إلا إذا كان ما فيه مياه نظيفة."
      },
      {
        "code": "FLM-05-3",
        "type": "ADMINISTRATIVE",
        "title": "No dry grass or rubbish around drums",
        "title_ar": "لا عشب جاف ولا قمامة حول البراميل",
        "description": "Walk round them each week, and put a leaking drum upright into a larger one.",
        "description_ar": "مُرّ حولها كل أسبوع، وضع البرميل الذي يسرّب قائمًا داخل برميل أكبر."
      }
    ]
  },
  {
    "code": "FLM-06",
    "severity": 5,
    "title": "Refuelling a hot engine",
    "title_ar": "التموين والمحرك ساخن",
    "description": "Fuel on an exhaust burns at once, with the can still in the hands.",
    "description_ar": "الوقود على العادم يشتعل فورًا والعبوة في يد العامل.",
    "controls": [
      {
        "code": "FLM-06-1",
        "type": "ENGINEERING",
        "title": "Safety can with spout and flame screen",
        "title_ar": "عبوة أمان بفوهة ومانع لهب",
        "description": "Holding 18.9 L at most. Water bottles and paint buckets are no fuel cans.",
        "description_ar": "سعتها 18.9 لتر على الأكثر. زجاجات المياه وجرادل الدهان ليست عبوات وقود."
      },
      {
        "code": "FLM-06-2",
        "type": "ADMINISTRATIVE",
        "title": "Engine off for ten minutes before refuelling",
        "title_ar": "أطفئ المحرك عشر دقائق قبل التموين",
        "description": "Fill generators before the shift, not when the lights go out.",
        "description_ar": "املأ المولدات قبل الوردية وليس عند انقطاع النور."
      },
      {
        "code": "FLM-06-3",
        "type": "ADMINISTRATIVE",
        "title": "Wipe up spilt fuel before starting the engine",
        "title_ar": "امسح الوقود المنسكب قبل تشغيل المحرك",
        "description": "Start three metres away from the filling place, with the cap closed.",
        "description_ar": "شغّل على بُعد ثلاثة أمتار من مكان التموين والغطاء مغلق."
      }
    ]
  },
  {
    "code": "FLM-07",
    "severity": 5,
    "title": "Burning clothes",
    "title_ar": "اشتعال الملابس",
    "description": "Fuel used to light a fire, clean hands or wash tools soaks the sleeves, and the next spark finds them.",
    "description_ar": "الوقود المستعمل لإشعال نار أو غسل الأيدي والأدوات يبلل الأكمام، وتجدها أول شرارة.",
    "controls": [
      {
        "code": "FLM-07-1",
        "type": "SUBSTITUTION",
        "title": "Hand cleaner at every tap",
        "title_ar": "منظف يدين عند كل حنفية",
        "description": "Then nobody needs petrol to get paint off.",
        "description_ar": "فلا يحتاج أحد إلى البنزين لإزالة الدهان."
      },
      {
        "code": "FLM-07-2",
        "type": "ADMINISTRATIVE",
        "title": "Clothes wet with fuel: off, and wash",
        "title_ar": "ملابس مبللة بالوقود: اخلعها واغتسل",
        "description": "Before a cigarette, a car heater or the welding shop.",
        "description_ar": "قبل أي سيجارة أو دفاية سيارة أو ورشة لحام."
      },
      {
        "code": "FLM-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Clothes on fire: stop, drop, roll",
        "title_ar": "اشتعلت ملابسك: قف وانبطح وتدحرج",
        "description": "Others use a fire blanket or water. Then cool the burn for 20 minutes with running water.",
        "description_ar": "يستعمل الآخرون بطانية حريق أو ماء، ثم يُبرَّد الحرق 20 دقيقة بماء جارٍ."
      }
    ]
  },
  {
    "code": "FLM-08",
    "severity": 5,
    "title": "Trapped in a burning store",
    "title_ar": "الانحباس في مخزن يحترق",
    "description": "The fire starts at the door where the drums are tapped, and there is no other way out.",
    "description_ar": "تبدأ النار عند الباب حيث تُفتح البراميل، ولا يوجد مخرج آخر.",
    "controls": [
      {
        "code": "FLM-08-1",
        "type": "ENGINEERING",
        "title": "Store door opens outward, drums at the back",
        "title_ar": "باب المخزن يفتح للخارج والبراميل بالداخل",
        "description": "Pour outside the store or on the side away from the exit.",
        "description_ar": "الصب خارج المخزن أو في الجهة البعيدة عن المخرج."
      },
      {
        "code": "FLM-08-2",
        "type": "ENGINEERING",
        "title": "Extinguisher within 3 m of the store door",
        "title_ar": "طفاية في حدود 3 م من باب المخزن",
        "description": "Outside it, foam or powder of rating 20-B, as soon as the room holds more than 227 L.",
        "description_ar": "من الخارج، رغوة أو بودرة بقدرة \u200e20-B، متى زاد ما في الغرفة على 227 لترًا."
      },
      {
        "code": "FLM-08-3",
        "type": "ADMINISTRATIVE",
        "title": "Fire bigger than a bucket: get out",
        "title_ar": "حريق أكبر من جردل: اخرج",
        "description": "Shut the door, raise the alarm, count people. Never use water on burning fuel.",
        "description_ar": "أغلق الباب وأطلق الإنذار وعُدّ الأفراد. لا تستعمل الماء على وقود مشتعل أبدًا."
      }
    ]
  },
  {
    "code": "FLM-09",
    "severity": 5,
    "title": "Overcome by solvent vapour",
    "title_ar": "الإغماء من أبخرة المذيبات",
    "description": "Somebody who paints a tank room or lift pit seems drunk first, then falls unconscious.",
    "description_ar": "دهان غرفة خزان أو بئر مصعد يجعل العامل كالسكران أولًا ثم يفقد وعيه.",
    "controls": [
      {
        "code": "FLM-09-1",
        "type": "ENGINEERING",
        "title": "Blow air in and draw vapour from below",
        "title_ar": "ادفع هواءً واسحب الأبخرة من الأسفل",
        "description": "Start before the tin is opened and go on until the paint is dry.",
        "description_ar": "قبل فتح العبوة وحتى يجف الدهان."
      },
      {
        "code": "FLM-09-2",
        "type": "ADMINISTRATIVE",
        "title": "Nobody alone with solvents in a closed room",
        "title_ar": "لا أحد وحده مع المذيبات في غرفة مغلقة",
        "description": "Headache or laughing means out into the air. Pits count as confined spaces.",
        "description_ar": "الصداع أو الضحك بلا سبب يعني الخروج إلى الهواء. والآبار تُعامل كأماكن محصورة."
      },
      {
        "code": "FLM-09-3",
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
    "severity": 5,
    "title": "Valve breaks off and the cylinder flies",
    "title_ar": "انكسار المحبس وانطلاق الأسطوانة",
    "description": "A falling cylinder that loses its valve goes through a block wall.",
    "description_ar": "الأسطوانة التي تسقط وينكسر محبسها تخترق جدارًا من الطوب.",
    "controls": [
      {
        "code": "CYL-01-1",
        "type": "ENGINEERING",
        "title": "Cylinders always chained upright",
        "title_ar": "الأسطوانات مربوطة قائمة دائمًا",
        "description": "On a trolley, in a rack or to a column, full ones and empty ones, also for five minutes.",
        "description_ar": "على عربة أو في حامل أو في عمود، الممتلئة والفارغة، ولو لخمس دقائق."
      },
      {
        "code": "CYL-01-2",
        "type": "ENGINEERING",
        "title": "Valve cap on whenever the regulator is off",
        "title_ar": "غطاء المحبس مركب كلما فُك المنظم",
        "description": "Screwed down by hand to the last thread, before the cylinder is moved.",
        "description_ar": "مربوط باليد حتى آخر سن، قبل تحريك الأسطوانة."
      },
      {
        "code": "CYL-01-3",
        "type": "ADMINISTRATIVE",
        "title": "Move cylinders on a trolley",
        "title_ar": "انقل الأسطوانات بعربة",
        "description": "Never roll them lying down. If one falls, jump back: nobody catches 70 kg of steel.",
        "description_ar": "لا تدحرجها نائمة. وإن سقطت واحدة فابتعد، فلا أحد يمسك 70 كجم من الحديد."
      }
    ]
  },
  {
    "code": "CYL-02",
    "severity": 5,
    "title": "Oxygen and fuel stored together",
    "title_ar": "تخزين الأكسجين مع غاز الوقود",
    "description": "One leaking propane valve, and the oxygen beside it turns a small fire into a blowtorch.",
    "description_ar": "محبس بروبان يسرّب والأكسجين بجواره يحول حريقًا صغيرًا إلى لهب قاطع.",
    "controls": [
      {
        "code": "CYL-02-1",
        "type": "ENGINEERING",
        "title": "Oxygen far from fuel gas, or a wall between",
        "title_ar": "الأكسجين بعيد عن غاز الوقود أو بينهما حائط",
        "description": "Keep the distance set for this work, also from wood, paint and fuel. A wall must not burn, be 1.53 m high and hold fire back for half an hour.",
        "description_ar": "بالمسافة المقررة لهذا العمل، وكذلك عن الخشب والدهان والوقود. والحائط لا يحترق، وارتفاعه 1.53 م على الأقل، ويقاوم النار نصف ساعة."
      },
      {
        "code": "CYL-02-2",
        "type": "ENGINEERING",
        "title": "Outdoor cylinder cage with a roof",
        "title_ar": "قفص أسطوانات خارجي بمظلة",
        "description": "Mesh sides let leaks blow away. Never in a container, basement or stairwell.",
        "description_ar": "جوانب من الشبك تبدد التسرب. وليس في حاوية أو بدروم أو بئر سلم."
      },
      {
        "code": "CYL-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Separate signs: full, empty, oxygen, fuel",
        "title_ar": "لافتات منفصلة: ممتلئ وفارغ وأكسجين ووقود",
        "description": "People put cylinders where the sign is, so hang it before they arrive.",
        "description_ar": "الناس يضعون الأسطوانات حيث توجد اللافتة، فعلّقها قبل وصولها."
      }
    ]
  },
  {
    "code": "CYL-03",
    "severity": 5,
    "title": "Heated cylinder explodes",
    "title_ar": "انفجار أسطوانة ساخنة",
    "description": "Acetylene goes on breaking down inside after the fire is out, and can explode hours later.",
    "description_ar": "الأستيلين يستمر في التحلل داخل الأسطوانة بعد إطفاء النار، وقد ينفجر بعد ساعات.",
    "controls": [
      {
        "code": "CYL-03-1",
        "type": "ENGINEERING",
        "title": "Cylinders in the shade, away from slag",
        "title_ar": "الأسطوانات في الظل وبعيدة عن الخبث",
        "description": "They stand beside the work, never below it, and not in the sun against a steel wall.",
        "description_ar": "توضع بجانب العمل وليس تحته، ولا تحت الشمس بجوار حائط صاج."
      },
      {
        "code": "CYL-03-2",
        "type": "ADMINISTRATIVE",
        "title": "Acetylene on fire or hot: clear 200 m",
        "title_ar": "أستيلين مشتعل أو ساخن: أخلِ 200 م",
        "description": "Raise the alarm and tell the fire brigade that it is acetylene. Cooling is their job, from behind a wall.",
        "description_ar": "أطلق الإنذار وأخبر الإطفاء أنه أستيلين. التبريد مهمتهم، ومن خلف جدار."
      },
      {
        "code": "CYL-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Never thaw a frozen valve with a flame",
        "title_ar": "لا تسخن محبسًا متجمدًا باللهب",
        "description": "Warm water, not hot, and no hammer.",
        "description_ar": "ماء دافئ وليس ساخنًا، ودون شاكوش."
      }
    ]
  },
  {
    "code": "CYL-04",
    "severity": 5,
    "title": "Oil meets oxygen",
    "title_ar": "ملامسة الزيت للأكسجين",
    "description": "Grease on a regulator explodes in the face as soon as the valve is opened.",
    "description_ar": "الشحم على المنظم ينفجر في الوجه بمجرد فتح المحبس.",
    "controls": [
      {
        "code": "CYL-04-1",
        "type": "ADMINISTRATIVE",
        "title": "No grease or oil near oxygen fittings",
        "title_ar": "لا شحم ولا زيت قرب وصلات الأكسجين",
        "description": "Clean hands, no sealing tape, and no regulator that was on another gas.",
        "description_ar": "يدان نظيفتان، دون شريط تيفلون، ولا منظم استُعمل لغاز آخر."
      },
      {
        "code": "CYL-04-2",
        "type": "ADMINISTRATIVE",
        "title": "Open oxygen valves slowly",
        "title_ar": "افتح محبس الأكسجين ببطء",
        "description": "Crack the valve to blow out dust, fit the regulator with its screw backed off, then open a quarter turn first.",
        "description_ar": "افتح المحبس لحظة لطرد الغبار، ثم ركّب المنظم ومسماره مرتخٍ، وافتح ربع لفة أولًا."
      },
      {
        "code": "CYL-04-3",
        "type": "ADMINISTRATIVE",
        "title": "Stand beside the regulator when opening",
        "title_ar": "قف بجانب المنظم عند الفتح",
        "description": "Not before or behind it: gauge and screw leave in that direction.",
        "description_ar": "ليس أمامه ولا خلفه، ففي هذا الاتجاه ينطلق العداد والمسمار."
      }
    ]
  },
  {
    "code": "CYL-05",
    "severity": 5,
    "title": "Gas fills a tank or closed room",
    "title_ar": "امتلاء خزان أو غرفة مغلقة بالغاز",
    "description": "A hose left inside over lunch is enough for the explosion at one o'clock.",
    "description_ar": "خرطوم متروك في الداخل وقت الغداء يكفي لانفجار عند العودة.",
    "controls": [
      {
        "code": "CYL-05-1",
        "type": "ELIMINATION",
        "title": "Cylinders stay outside confined spaces",
        "title_ar": "الأسطوانات خارج الأماكن المحصورة",
        "description": "Only hoses go in, and they come out or are disconnected at each break.",
        "description_ar": "تدخل الخراطيم فقط، وتُخرج أو تُفصل في كل راحة."
      },
      {
        "code": "CYL-05-2",
        "type": "ENGINEERING",
        "title": "Gas shut-off at the entrance",
        "title_ar": "محبس قطع الغاز عند المدخل",
        "description": "The attendant can close both gases without going in.",
        "description_ar": "يستطيع المراقب غلق الغازين دون أن يدخل."
      },
      {
        "code": "CYL-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Soapy water on every gas joint",
        "title_ar": "ماء وصابون على كل وصلة غاز",
        "description": "After each cylinder change. Never look for a leak with a flame.",
        "description_ar": "بعد كل تبديل أسطوانة. لا تبحث عن التسرب باللهب أبدًا."
      }
    ]
  },
  {
    "code": "CYL-06",
    "severity": 4,
    "title": "Hose bursts or burns",
    "title_ar": "انفجار الخرطوم أو احتراقه",
    "description": "Wire-tied joints and taped cuts let go at the torch, in front of the chest.",
    "description_ar": "الوصلات المربوطة بسلك والجروح الملفوفة بشريط تنفلت عند البوري أمام الصدر.",
    "controls": [
      {
        "code": "CYL-06-1",
        "type": "ENGINEERING",
        "title": "Crimped ends and flashback arrestors",
        "title_ar": "أطراف مكبوسة وموانع ارتداد",
        "description": "Red for fuel, the other colour for oxygen, each in one length and not joined from pieces.",
        "description_ar": "الأحمر للوقود واللون الآخر للأكسجين، قطعة واحدة دون وصلات."
      },
      {
        "code": "CYL-06-2",
        "type": "ADMINISTRATIVE",
        "title": "Bend and look at hoses each shift",
        "title_ar": "اثنِ الخراطيم وافحصها كل وردية",
        "description": "At its start, over the whole length. Cracks, burns and soft spots end a hose's use today.",
        "description_ar": "في بدايتها وعلى الطول كله. الشروخ والحروق والمواضع الطرية تنهي استعمال الخرطوم اليوم."
      },
      {
        "code": "CYL-06-3",
        "type": "ADMINISTRATIVE",
        "title": "Hose after a flashback: test or scrap",
        "title_ar": "خرطوم بعد ارتداد اللهب: اختبار أو إتلاف",
        "description": "Twice its working pressure and at least 300 psi, by a workshop that can.",
        "description_ar": "بضعف ضغط تشغيله وبما لا يقل عن 300 رطل/بوصة مربعة، في ورشة مؤهلة."
      }
    ]
  },
  {
    "code": "CYL-07",
    "severity": 5,
    "title": "Acetylene used lying down or too hard",
    "title_ar": "أستيلين من أسطوانة نائمة أو بضغط زائد",
    "description": "Above 15 psi it can explode without air, and a lying cylinder spits liquid into the hose.",
    "description_ar": "فوق 15 رطلًا/بوصة مربعة قد ينفجر دون هواء، والأسطوانة النائمة تدفع سائلًا في الخرطوم.",
    "controls": [
      {
        "code": "CYL-07-1",
        "type": "ENGINEERING",
        "title": "Acetylene regulator kept below the red line",
        "title_ar": "منظم أستيلين لا يتجاوز الخط الأحمر",
        "description": "Join two cylinders on a manifold when one torch needs more gas.",
        "description_ar": "اربط أسطوانتين على مجمّع إذا احتاج البوري إلى غاز أكثر."
      },
      {
        "code": "CYL-07-2",
        "type": "ADMINISTRATIVE",
        "title": "Stand acetylene up for hours before use",
        "title_ar": "أوقف أسطوانة الأستيلين ساعات قبل استعمالها",
        "description": "It may have travelled lying down. Ask the driver, or wait until the next day.",
        "description_ar": "ربما نُقلت نائمة. اسأل السائق أو انتظر إلى الغد."
      },
      {
        "code": "CYL-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Valve key stays on the cylinder in use",
        "title_ar": "المفتاح يبقى على محبس الأسطوانة المستعملة",
        "description": "Open it one turn only, so that anyone can close it in a second.",
        "description_ar": "افتحه لفة واحدة فقط ليغلقه أي شخص في ثانية."
      }
    ]
  },
  {
    "code": "CYL-08",
    "severity": 5,
    "title": "Cylinder falls from the crane",
    "title_ar": "سقوط أسطوانة من الونش",
    "description": "Round and smooth, it slides out of a sling and drops like a bomb.",
    "description_ar": "مستديرة وملساء، فتنزلق من الحبل وتسقط كالقنبلة.",
    "controls": [
      {
        "code": "CYL-08-1",
        "type": "ENGINEERING",
        "title": "Lift cylinders in a cage with a gate",
        "title_ar": "ارفع الأسطوانات في قفص له بوابة",
        "description": "Strap them inside. Never lift by cap, valve, magnet or a choked sling.",
        "description_ar": "اربطها داخله. لا ترفعها من الغطاء أو المحبس أو بمغناطيس أو بحبل خانق."
      },
      {
        "code": "CYL-08-2",
        "type": "ADMINISTRATIVE",
        "title": "Regulators off before lifting cylinders",
        "title_ar": "فك المنظمات قبل رفع الأسطوانات",
        "description": "Caps on, and the ground below is closed as for any other load.",
        "description_ar": "الأغطية مركبة والأرض تحتها مغلقة كأي حمل آخر."
      },
      {
        "code": "CYL-08-3",
        "type": "ADMINISTRATIVE",
        "title": "Transport upright on an open truck",
        "title_ar": "نقل الأسطوانات قائمة على شاحنة مكشوفة",
        "description": "Tied to the headboard. In a closed van a leak kills the driver, or blows up at the click of the remote lock.",
        "description_ar": "مربوطة خلف الكابينة. التسرب في سيارة مغلقة يقتل السائق أو ينفجر مع قفلها بالريموت."
      }
    ]
  },
  {
    "code": "CYL-09",
    "severity": 5,
    "title": "Suffocated by argon or nitrogen",
    "title_ar": "الاختناق بالأرجون أو النيتروجين",
    "description": "They have no smell and give no warning. Two breaths are enough.",
    "description_ar": "غازات بلا رائحة ولا إنذار، ونفسان منها يكفيان للإغماء.",
    "controls": [
      {
        "code": "CYL-09-1",
        "type": "ENGINEERING",
        "title": "Store and vent inert gas in the open",
        "title_ar": "خزّن الغاز الخامل ونفّسه في الهواء الطلق",
        "description": "Lead the purge gas out of pipes and rooms by a hose, never into a pit.",
        "description_ar": "أخرج غاز الطرد من المواسير والغرف بخرطوم، وليس إلى حفرة."
      },
      {
        "code": "CYL-09-2",
        "type": "ADMINISTRATIVE",
        "title": "Oxygen meter worn in pits and cold rooms",
        "title_ar": "جهاز أكسجين على الصدر في الحفر وغرف التبريد",
        "description": "Wear it beside pipes under purge as well. Get out as soon as it sounds.",
        "description_ar": "البسه أيضًا بجوار المواسير التي تُطرد بالغاز. اخرج فور إنذاره."
      },
      {
        "code": "CYL-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Someone down in gas: do not run in",
        "title_ar": "شخص ساقط في الغاز: لا تدخل مسرعًا",
        "description": "Close the gas, open doors, call rescue with breathing sets. The second one in dies beside the first.",
        "description_ar": "أغلق الغاز وافتح الأبواب واطلب الإنقاذ بأجهزة تنفس. من يدخل بعده يموت بجواره."
      }
    ]
  },
  {
    "code": "CYL-10",
    "severity": 5,
    "title": "Wrong gas connected",
    "title_ar": "توصيل غاز خاطئ",
    "description": "Oxygen instead of air or nitrogen turns a pressure test into an explosion.",
    "description_ar": "الأكسجين بدل الهواء أو النيتروجين يحول اختبار الضغط إلى انفجار.",
    "controls": [
      {
        "code": "CYL-10-1",
        "type": "ENGINEERING",
        "title": "No adaptors between gases",
        "title_ar": "لا محولات بين الغازات",
        "description": "If the thread does not fit, it is the wrong cylinder.",
        "description_ar": "إذا لم يركب السن فهي الأسطوانة الخطأ."
      },
      {
        "code": "CYL-10-2",
        "type": "ADMINISTRATIVE",
        "title": "Read the cylinder's label, not its colour",
        "title_ar": "اقرأ ملصق الأسطوانة وليس لونها",
        "description": "Colours differ from country to country. No label: back to the supplier, unopened.",
        "description_ar": "الألوان تختلف من بلد إلى بلد. لا ملصق: أعدها إلى المورد دون فتح."
      },
      {
        "code": "CYL-10-3",
        "type": "ADMINISTRATIVE",
        "title": "Second person checks the gas before a test",
        "title_ar": "شخص ثانٍ يراجع الغاز قبل الاختبار",
        "description": "Gas and pressure are read aloud, and the pipe is tested with water where it can be.",
        "description_ar": "يقرأ نوع الغاز والضغط بصوت عالٍ، وتُختبر الماسورة بالماء متى أمكن."
      }
    ]
  }
]$$);
