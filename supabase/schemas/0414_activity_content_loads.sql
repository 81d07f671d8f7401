-- Moving loads, by crane, by vehicle and by hand.

select private.add_hazards('LIFTING', $$[
  {
    "code": "LFT-01",
    "severity": 5,
    "title": "Load falls on people",
    "title_ar": "سقوط الحمل على الناس",
    "description": "Slings and hooks fail without warning, and nobody outruns a falling tonne.",
    "description_ar": "الحبال والخطاطيف تنقطع دون إنذار، ولا أحد يسبق طنًا يسقط.",
    "controls": [
      {
        "code": "LFT-01-1",
        "type": "ELIMINATION",
        "title": "Route the load over empty ground",
        "title_ar": "مرّر الحمل فوق أرض خالية",
        "description": "Plan path and hour so that it never passes over people, cabins or open roads.",
        "description_ar": "خطط المسار والساعة حتى لا يمر فوق ناس أو كرفانات أو طرق مفتوحة."
      },
      {
        "code": "LFT-01-2",
        "type": "ENGINEERING",
        "title": "Barriers around the whole path",
        "title_ar": "حواجز حول المسار كله",
        "description": "From pick-up to landing, as wide as the load can swing, with guards at the gaps.",
        "description_ar": "من نقطة الرفع إلى الإنزال، بعرض تأرجح الحمل، وعلى الفتحات حراس."
      },
      {
        "code": "LFT-01-3",
        "type": "ADMINISTRATIVE",
        "title": "Nobody under the load, ever",
        "title_ar": "لا أحد تحت الحمل أبدًا",
        "description": "The signaller stops the lift if anyone enters, and it stays stopped until the ground is clear.",
        "description_ar": "يوقف عامل الإشارة الرفع إذا دخل أي شخص، ولا يستأنفه حتى تخلو الأرض."
      }
    ]
  },
  {
    "code": "LFT-02",
    "severity": 5,
    "title": "Sling breaks",
    "title_ar": "انقطاع حبل الرفع",
    "description": "A flat angle doubles the pull in each leg, and a sharp edge cuts a webbing sling like a knife.",
    "description_ar": "الزاوية المنبسطة تضاعف الشد في كل فرع، والحافة الحادة تقطع حزام الرفع كالسكين.",
    "controls": [
      {
        "code": "LFT-02-1",
        "type": "ENGINEERING",
        "title": "Sling legs steep: aim at 60 degrees",
        "title_ar": "أفرع حبل الرفع قائمة: اجعلها 60 درجة",
        "description": "Measured from the horizontal. Below the angle limit for this work an engineer approves it, or you take longer slings.",
        "description_ar": "تُقاس مع الأفقي. تحت الزاوية المقررة لهذا العمل إما موافقة مهندس أو حبال أطول."
      },
      {
        "code": "LFT-02-2",
        "type": "ENGINEERING",
        "title": "Pad every edge that a sling touches",
        "title_ar": "لبّس كل حافة يلمسها حبل الرفع",
        "description": "Steel corners, beams and concrete edges get protectors that cannot slip out.",
        "description_ar": "زوايا الحديد والكمرات وحواف الخرسانة توضع عليها واقيات لا تنزلق."
      },
      {
        "code": "LFT-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Count on three sling legs at most",
        "title_ar": "احسب على ثلاثة أفرع على الأكثر",
        "description": "With four, one usually hangs slack. Compare the pull with the tag on the sling, not with the crane's chart.",
        "description_ar": "مع أربعة أفرع يبقى واحد مرتخيًا غالبًا. قارن الشد ببطاقة الحبل وليس بجدول الونش."
      },
      {
        "code": "LFT-02-4",
        "type": "ADMINISTRATIVE",
        "title": "No tag on the sling, no lift",
        "title_ar": "لا بطاقة على الحبل، لا رفع",
        "description": "The rigger looks over slings, shackles and hook before each shift and cuts up what is cut, kinked or stretched.",
        "description_ar": "يفحص المربّط الحبال والشواكل والخطاف قبل كل وردية، ويقطع كل ما فيه جرح أو ثنية أو استطالة."
      }
    ]
  },
  {
    "code": "LFT-03",
    "severity": 5,
    "title": "Crane tips over",
    "title_ar": "انقلاب الونش",
    "description": "It happens with a load that was guessed, a boom one step too far out, or an outrigger over a soft spot.",
    "description_ar": "يحدث مع وزن مخمَّن، أو ذراع امتد خطوة زائدة، أو رجل فوق أرض رخوة.",
    "controls": [
      {
        "code": "LFT-03-1",
        "type": "ENGINEERING",
        "title": "Crane outriggers full out on mats",
        "title_ar": "أرجل الونش مفرودة بالكامل على قواعد",
        "description": "Ask what lies below: backfill, pipes and basements do not carry a crane.",
        "description_ar": "اسأل عما تحتها: الردم والمواسير والبدرومات لا تحمل ونشًا."
      },
      {
        "code": "LFT-03-2",
        "type": "ENGINEERING",
        "title": "Load limiter on, never bypassed",
        "title_ar": "محدد الحمولة يعمل ولا يلغيه أحد",
        "description": "If it cuts out, lower the load. A bypassed limiter stops the crane for the day.",
        "description_ar": "إذا فصل فأنزل الحمل. الونش الذي أُلغي محدده يتوقف بقية اليوم."
      },
      {
        "code": "LFT-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Know the weight before the hook moves",
        "title_ar": "اعرف الوزن قبل أن يتحرك الخطاف",
        "description": "From the drawing, the delivery note or a load cell. Add slings, beam and hook block, then read the chart at the full radius.",
        "description_ar": "من الرسم أو إذن التوريد أو ميزان الخطاف. أضف الحبال والكمرة والبكرة، ثم اقرأ الجدول عند أبعد مدى."
      },
      {
        "code": "LFT-03-4",
        "type": "ADMINISTRATIVE",
        "title": "Sinking outrigger: set the load down",
        "title_ar": "رجل الونش تغوص: أنزل الحمل",
        "description": "Watch each outrigger during the first lift and again after rain.",
        "description_ar": "راقب كل رجل أثناء أول رفعة، ومرة أخرى بعد المطر."
      }
    ]
  },
  {
    "code": "LFT-04",
    "severity": 5,
    "title": "Load slips out of the slings",
    "title_ar": "انزلاق الحمل من الحبال",
    "description": "Pipes, bundles and pallets slide as soon as one end is heavier.",
    "description_ar": "المواسير والربطات والطبالي تنزلق إذا ثقل أحد طرفيها.",
    "controls": [
      {
        "code": "LFT-04-1",
        "type": "SUBSTITUTION",
        "title": "Cage or closed skip for loose things",
        "title_ar": "قفص أو صندوق مغلق للقطع السائبة",
        "description": "Blocks, couplers and bottles never travel on an open pallet.",
        "description_ar": "الطوب والكلبسات والزجاجات لا تُرفع على طبلية مفتوحة."
      },
      {
        "code": "LFT-04-2",
        "type": "ENGINEERING",
        "title": "Double-wrap pipes with choked slings",
        "title_ar": "لف الحبل مرتين حول المواسير بربطة خانقة",
        "description": "Two slings, one at each quarter, so that the bundle cannot slide or tip.",
        "description_ar": "حبلان عند الربعين، حتى لا تنزلق الربطة ولا تميل."
      },
      {
        "code": "LFT-04-3",
        "type": "ADMINISTRATIVE",
        "title": "Trial lift: a hand high, then look",
        "title_ar": "رفعة تجريبية: شبر واحد ثم انظر",
        "description": "Wait until it hangs still. If it tilts, set it down and rig again, with nobody holding it level.",
        "description_ar": "انتظر حتى يسكن. إن مال فأنزله وأعد الربط، ولا يعدله أحد بيده."
      }
    ]
  },
  {
    "code": "LFT-05",
    "severity": 5,
    "title": "Crushed while guiding the load",
    "title_ar": "السحق أثناء توجيه الحمل",
    "description": "A gentle swing presses a chest against a wall with the weight of a car.",
    "description_ar": "تأرجح خفيف يضغط الصدر على الحائط بوزن سيارة.",
    "controls": [
      {
        "code": "LFT-05-1",
        "type": "ENGINEERING",
        "title": "Tag lines and push poles, not hands",
        "title_ar": "حبال توجيه وعصي دفع وليس الأيدي",
        "description": "Hands stay off the load until it is below the waist and almost still.",
        "description_ar": "لا تلمس الحمل بيدك حتى ينزل تحت الوسط ويكاد يسكن."
      },
      {
        "code": "LFT-05-2",
        "type": "ADMINISTRATIVE",
        "title": "Keep a way out behind you",
        "title_ar": "اترك خلفك طريقًا للخروج",
        "description": "Never stand between the load and a wall, a stack or a truck side.",
        "description_ar": "لا تقف أبدًا بين الحمل وحائط أو رصة أو جانب شاحنة."
      },
      {
        "code": "LFT-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Hands off the sling before it tightens",
        "title_ar": "أبعد يديك عن الحبل قبل شده",
        "description": "The rigger steps back, shows both hands, and only then gives the sign to lift.",
        "description_ar": "يبتعد المربّط ويُظهر يديه، ثم يعطي إشارة الرفع."
      }
    ]
  },
  {
    "code": "LFT-06",
    "severity": 5,
    "title": "Caught by the turning counterweight",
    "title_ar": "السحق بالثقل الخلفي للونش",
    "description": "It sweeps past walls and fences behind the operator's back.",
    "description_ar": "يدور بجوار الجدران والأسوار خلف ظهر السائق.",
    "controls": [
      {
        "code": "LFT-06-1",
        "type": "ENGINEERING",
        "title": "Barrier round the crane's tail swing",
        "title_ar": "حاجز حول دوران مؤخرة الونش",
        "description": "Set it 0.6 m outside the widest turn. If there is no room, nobody passes at all.",
        "description_ar": "على بُعد 0.6 م من أوسع دوران. وإن لم توجد مساحة فلا يمر أحد نهائيًا."
      },
      {
        "code": "LFT-06-2",
        "type": "ADMINISTRATIVE",
        "title": "Tell the operator before going near",
        "title_ar": "أخبر السائق قبل أن تقترب من الونش",
        "description": "For greasing, plates or refuelling the slew brake is on and the engine off.",
        "description_ar": "للتشحيم أو الألواح أو الوقود تُشد فرملة الدوران ويُطفأ المحرك."
      },
      {
        "code": "LFT-06-3",
        "type": "ADMINISTRATIVE",
        "title": "Set the crane away from walls",
        "title_ar": "ضع الونش بعيدًا عن الجدران",
        "description": "The tail then turns over open ground, and nobody can be caught between the two.",
        "description_ar": "فتدور المؤخرة فوق أرض مفتوحة ولا ينحشر أحد بينهما."
      }
    ]
  },
  {
    "code": "LFT-07",
    "severity": 5,
    "title": "Two people give signals",
    "title_ar": "إشارتان من شخصين",
    "description": "The operator follows the wrong hand, and the load lands where somebody is still working.",
    "description_ar": "يتبع السائق اليد الخطأ، فينزل الحمل حيث ما زال أحدهم يعمل.",
    "controls": [
      {
        "code": "LFT-07-1",
        "type": "ENGINEERING",
        "title": "Radio channel for the lift alone",
        "title_ar": "قناة لاسلكي للرفع وحده",
        "description": "For blind lifts. The signaller keeps talking while the load moves, and silence means stop.",
        "description_ar": "للرفع دون رؤية. يظل عامل الإشارة يتكلم ما دام الحمل يتحرك، والصمت يعني التوقف."
      },
      {
        "code": "LFT-07-2",
        "type": "ADMINISTRATIVE",
        "title": "One trained signaller in a marked vest",
        "title_ar": "عامل إشارة واحد مدرب بسترة مميزة",
        "description": "In sight of load and landing. The job changes hands only with the load on the ground.",
        "description_ar": "يرى الحمل ومكان الإنزال، ولا يسلم المهمة إلا والحمل على الأرض."
      },
      {
        "code": "LFT-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Anyone may call stop",
        "title_ar": "أي شخص يوقف الرفع",
        "description": "For that one sign the operator obeys everybody.",
        "description_ar": "هذه الإشارة وحدها يطيع فيها السائق الجميع."
      }
    ]
  },
  {
    "code": "LFT-08",
    "severity": 5,
    "title": "Wind takes the load",
    "title_ar": "الريح تدفع الحمل",
    "description": "Formwork, glass and cladding pull like a sail and swing the boom past its limit.",
    "description_ar": "ألواح الشدات والزجاج والواجهات تشد كالشراع وتدفع الذراع خارج حده.",
    "controls": [
      {
        "code": "LFT-08-1",
        "type": "ENGINEERING",
        "title": "Wind gauge at the boom tip",
        "title_ar": "جهاز قياس الريح عند رأس الذراع",
        "description": "Read it there. At the ground the wind is weaker.",
        "description_ar": "اقرأه هناك، فالريح عند الأرض أضعف."
      },
      {
        "code": "LFT-08-2",
        "type": "ADMINISTRATIVE",
        "title": "Lower wind limit for wide loads",
        "title_ar": "حد ريح أقل للأحمال العريضة",
        "description": "Take the maker's wind speed and reduce it for anything with a large face, as the lift plan says.",
        "description_ar": "خذ سرعة الريح من الشركة المصنعة وخفّضها لكل حمل عريض كما في خطة الرفع."
      },
      {
        "code": "LFT-08-3",
        "type": "ADMINISTRATIVE",
        "title": "Storm coming: boom down, slew free",
        "title_ar": "عاصفة قادمة: أنزل الذراع وحرر الدوران",
        "description": "Mobile cranes fold. Tower cranes are left free to turn with the wind, hook up and empty.",
        "description_ar": "الونش المتحرك يُطوى، والبرجي يُترك حر الدوران مع الريح وخطافه مرفوع وفارغ."
      }
    ]
  },
  {
    "code": "LFT-09",
    "severity": 5,
    "title": "Boom or rope near a power line",
    "title_ar": "ذراع الونش قرب خط كهرباء",
    "description": "The operator looks at the load and not at the wire beside the boom.",
    "description_ar": "السائق ينظر إلى الحمل وليس إلى السلك بجوار الذراع.",
    "controls": [
      {
        "code": "LFT-09-1",
        "type": "ELIMINATION",
        "title": "Crane placed where it cannot reach a line",
        "title_ar": "ونش في موقع لا يصل منه إلى خط",
        "description": "Draw a circle with the longest boom. If a line lies in it or close to it, choose another spot.",
        "description_ar": "ارسم دائرة بأطول ذراع، فإن وقع خط داخلها أو قريبًا منها فاختر مكانًا آخر."
      },
      {
        "code": "LFT-09-2",
        "type": "ADMINISTRATIVE",
        "title": "Line within reach: plan with its owner",
        "title_ar": "خط في المدى: خطط مع مالكه",
        "description": "Open a power-line task for this lift. Without a dead line or a spotter it does not start.",
        "description_ar": "افتح مهمة خطوط كهرباء لهذه الرفعة، ولا تبدأ دون فصل الخط أو وجود مراقب."
      },
      {
        "code": "LFT-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Near lines, nobody touches a moving load",
        "title_ar": "قرب الخطوط لا يلمس أحد حملًا يتحرك",
        "description": "Hook, load and crane are left alone until the boom stands still and the load is down.",
        "description_ar": "الخطاف والحمل والونش لا يلمسها أحد حتى يثبت الذراع وينزل الحمل."
      }
    ]
  },
  {
    "code": "LFT-10",
    "severity": 5,
    "title": "Two cranes on one load",
    "title_ar": "ونشان يرفعان حملًا واحدًا",
    "description": "When one is faster, the other carries nearly all of it.",
    "description_ar": "إذا أسرع أحدهما حمل الآخر معظم الوزن.",
    "controls": [
      {
        "code": "LFT-10-1",
        "type": "ELIMINATION",
        "title": "One bigger crane instead of two",
        "title_ar": "ونش واحد أكبر بدل اثنين",
        "description": "Ask for its price before planning a tandem lift.",
        "description_ar": "اسأل عن سعره قبل التخطيط لرفع مشترك."
      },
      {
        "code": "LFT-10-2",
        "type": "ADMINISTRATIVE",
        "title": "Tandem lift planned by an engineer",
        "title_ar": "خطة رفع مشترك من مهندس",
        "description": "Each crane is planned for three quarters of its chart at most, and each step is written down.",
        "description_ar": "لا يُحمَّل أي ونش أكثر من ثلاثة أرباع جدوله، وكل خطوة مكتوبة."
      },
      {
        "code": "LFT-10-3",
        "type": "ADMINISTRATIVE",
        "title": "One lift leader, one movement at a time",
        "title_ar": "قائد رفع واحد وحركة واحدة في كل مرة",
        "description": "Rehearse without the load first.",
        "description_ar": "جرّبوا الحركة دون حمل أولًا."
      }
    ]
  }
]$$);

select private.add_hazards('VEHICLES', $$[
  {
    "code": "VEH-01",
    "severity": 5,
    "title": "Run over by a reversing vehicle",
    "title_ar": "الدهس بمركبة ترجع للخلف",
    "description": "Behind a loaded tipper the driver sees nothing for ten metres, and people no longer hear the alarm.",
    "description_ar": "خلف القلاب المحمل لا يرى السائق شيئًا لعشرة أمتار، والناس اعتادوا الإنذار فلم يعودوا يسمعونه.",
    "controls": [
      {
        "code": "VEH-01-1",
        "type": "ELIMINATION",
        "title": "Drive-through routes, no reversing",
        "title_ar": "طرق دوران دون رجوع للخلف",
        "description": "Lay out a loop for deliveries, so that trucks leave forward.",
        "description_ar": "خطط مسارًا دائريًا للتوريدات لتخرج الشاحنات إلى الأمام."
      },
      {
        "code": "VEH-01-2",
        "type": "ENGINEERING",
        "title": "Working reverse alarm and camera",
        "title_ar": "إنذار رجوع وكاميرا يعملان",
        "description": "Try both at the gate. A truck without them reverses only with an observer.",
        "description_ar": "جرّبهما عند البوابة. الشاحنة التي لا تملكهما لا ترجع إلا بمراقب."
      },
      {
        "code": "VEH-01-3",
        "type": "ADMINISTRATIVE",
        "title": "Observer out of the mirror: stop",
        "title_ar": "غاب المراقب عن المرآة: قف",
        "description": "The observer stands to the side in sight of the driver, never behind the vehicle, and keeps the others away.",
        "description_ar": "يقف على الجانب حيث يراه السائق، وليس خلف المركبة أبدًا، ويبعد الآخرين."
      }
    ]
  },
  {
    "code": "VEH-02",
    "severity": 5,
    "title": "People walking among machines",
    "title_ar": "المشاة بين المعدات",
    "description": "A wheel loader turns faster than people step aside. Whoever takes the short way is in its blind spot.",
    "description_ar": "اللودر يدور أسرع مما يبتعد الناس، ومن يختصر الطريق يصبح في النقطة العمياء.",
    "controls": [
      {
        "code": "VEH-02-1",
        "type": "ENGINEERING",
        "title": "Separate walkways with barriers",
        "title_ar": "ممرات مشاة منفصلة بحواجز",
        "description": "From gate to cabins and canteen, with gates at crossings that close by themselves.",
        "description_ar": "من البوابة إلى المكاتب والمطعم، وعند المعابر بوابات تغلق وحدها."
      },
      {
        "code": "VEH-02-2",
        "type": "ADMINISTRATIVE",
        "title": "Nobody on foot where machines load",
        "title_ar": "لا مشاة حيث تحمّل المعدات",
        "description": "Surveyors and helpers enter when the operator has stopped, lowered the bucket and waved them in.",
        "description_ar": "يدخل المساح والمساعد بعد أن يقف السائق ويُنزل الجردل ويشير لهما."
      },
      {
        "code": "VEH-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Shift change with engines off",
        "title_ar": "تبديل الوردية والمحركات مطفأة",
        "description": "Stop the haul road for the quarter of an hour in which everybody walks.",
        "description_ar": "أوقف طريق النقل ربع الساعة التي يمشي فيها الجميع."
      }
    ]
  },
  {
    "code": "VEH-03",
    "severity": 5,
    "title": "Machine rolls over",
    "title_ar": "انقلاب المعدة",
    "description": "Rollers, dumpers and telehandlers tip on slopes and soft edges. The driver who jumps is crushed by the roof.",
    "description_ar": "الهراسات والدنابر والتلهاندلر تنقلب على الميول والحواف الرخوة، والسائق الذي يقفز يسحقه السقف.",
    "controls": [
      {
        "code": "VEH-03-1",
        "type": "ENGINEERING",
        "title": "Roll-over frame in place",
        "title_ar": "هيكل الحماية من الانقلاب مركب",
        "description": "Not folded, cut or drilled. Machines that need one and lack it stay parked.",
        "description_ar": "غير مطوي ولا مقصوص ولا مثقوب. المعدة التي يلزمها وليس فيها تبقى متوقفة."
      },
      {
        "code": "VEH-03-2",
        "type": "ADMINISTRATIVE",
        "title": "Drive straight up and down slopes",
        "title_ar": "اصعد وانزل الميول مستقيمًا",
        "description": "Load low, uphill end heavy, no turns on the slope. Walk it first.",
        "description_ar": "الحمل منخفض والطرف الثقيل لجهة الأعلى، دون دوران على الميل. امشِ عليه أولًا."
      },
      {
        "code": "VEH-03-3",
        "type": "PPE",
        "title": "Seat belt on, and stay in the seat",
        "title_ar": "اربط حزام المقعد وابقَ فيه",
        "description": "If the machine goes over, hold on and lean away from the fall. Never jump.",
        "description_ar": "إذا انقلبت فتمسك ومِل عكس جهة السقوط، ولا تقفز أبدًا."
      }
    ]
  },
  {
    "code": "VEH-04",
    "severity": 5,
    "title": "Over the edge of a trench or tip",
    "title_ar": "السقوط من حافة خندق أو مقلب",
    "description": "The edge breaks under the rear wheels while the driver looks in the mirror.",
    "description_ar": "تنكسر الحافة تحت العجلات الخلفية والسائق ينظر في المرآة.",
    "controls": [
      {
        "code": "VEH-04-1",
        "type": "ENGINEERING",
        "title": "Edge bank as high as half a wheel",
        "title_ar": "ساتر عند الحافة بارتفاع نصف العجلة",
        "description": "Of packed earth or concrete blocks, along haul roads, ramps and tipping points.",
        "description_ar": "من تراب مدموك أو كتل خرسانة، على طول طرق النقل والمنحدرات ونقاط التفريغ."
      },
      {
        "code": "VEH-04-2",
        "type": "ADMINISTRATIVE",
        "title": "Tip short of the edge and push over",
        "title_ar": "فرّغ قبل الحافة وادفع بالبلدوزر",
        "description": "Trucks empty one length back. The dozer does the rest.",
        "description_ar": "تفرغ الشاحنة قبل الحافة بطول شاحنة، والبلدوزر يكمل."
      },
      {
        "code": "VEH-04-3",
        "type": "ADMINISTRATIVE",
        "title": "Wheels stay back by the trench depth",
        "title_ar": "العجلات تبتعد بقدر عمق الخندق",
        "description": "Put cones on that line before the shift, and move them when digging goes deeper.",
        "description_ar": "ضع الأقماع على هذا الخط قبل الوردية، وانقلها إذا زاد العمق."
      }
    ]
  },
  {
    "code": "VEH-05",
    "severity": 5,
    "title": "Raised body or boom hits a power line",
    "title_ar": "صندوق أو ذراع مرفوع يلمس خط كهرباء",
    "description": "A tipper that drives off with its body up takes the line with it.",
    "description_ar": "القلاب الذي يتحرك وصندوقه مرفوع يأخذ الخط معه.",
    "controls": [
      {
        "code": "VEH-05-1",
        "type": "ENGINEERING",
        "title": "Height gates before power lines",
        "title_ar": "بوابات ارتفاع قبل خطوط الكهرباء",
        "description": "On both sides of each crossing, lower than the wire by its full clearance.",
        "description_ar": "على جانبي كل معبر، وأخفض من السلك بمسافة الأمان كاملة."
      },
      {
        "code": "VEH-05-2",
        "type": "ENGINEERING",
        "title": "Body-up alarm in the cab",
        "title_ar": "إنذار الصندوق المرفوع في الكابينة",
        "description": "It sounds as soon as the truck moves with the body off its rest.",
        "description_ar": "يعمل فور تحرك الشاحنة والصندوق غير مستقر مكانه."
      },
      {
        "code": "VEH-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Tip and lift well clear of any line",
        "title_ar": "فرّغ وارفع بعيدًا عن أي خط كهرباء",
        "description": "Mark the tipping place outside the planning distance for power lines, and measure with the body fully up.",
        "description_ar": "حدد مكان التفريغ خارج مسافة التخطيط المقررة لخطوط الكهرباء، وقِس والصندوق مرفوع بالكامل."
      }
    ]
  },
  {
    "code": "VEH-06",
    "severity": 5,
    "title": "Brakes, tyres or steering fail",
    "title_ar": "عطل الفرامل أو الإطارات أو التوجيه",
    "description": "On a ramp with a full load there is no second try.",
    "description_ar": "على منحدر وبحمولة كاملة لا توجد محاولة ثانية.",
    "controls": [
      {
        "code": "VEH-06-1",
        "type": "ADMINISTRATIVE",
        "title": "Driver's check at the start of each shift",
        "title_ar": "فحص السائق في بداية كل وردية",
        "description": "Brakes, tyres, steering, horn, lights, belts and couplings, written down by whoever will drive.",
        "description_ar": "الفرامل والإطارات والتوجيه والبوق والأنوار والأحزمة والوصلات، ويسجلها السائق الذي سيقودها."
      },
      {
        "code": "VEH-06-2",
        "type": "ADMINISTRATIVE",
        "title": "Key out until the defect is fixed",
        "title_ar": "اسحب المفتاح حتى إصلاح العيب",
        "description": "The foreman keeps it. Careful driving does not replace brakes.",
        "description_ar": "يحتفظ به الملاحظ، فالقيادة بحذر لا تعوض الفرامل."
      },
      {
        "code": "VEH-06-3",
        "type": "ADMINISTRATIVE",
        "title": "Low gear before a ramp with a full load",
        "title_ar": "غيار منخفض قبل المنحدر بحمولة كاملة",
        "description": "Go down in the gear that you would need to come up.",
        "description_ar": "انزل بالغيار الذي كنت ستصعد به."
      }
    ]
  },
  {
    "code": "VEH-07",
    "severity": 5,
    "title": "Parked machine rolls away",
    "title_ar": "تحرك معدة واقفة",
    "description": "The driver gets out to look at something, and the truck follows.",
    "description_ar": "ينزل السائق ليرى شيئًا، فتتبعه الشاحنة.",
    "controls": [
      {
        "code": "VEH-07-1",
        "type": "ENGINEERING",
        "title": "Wheel chocks on both sides",
        "title_ar": "خوابير على جانبي العجلة",
        "description": "On slopes also turn the wheels into the bank.",
        "description_ar": "على الميول أدر العجلات نحو الساتر أيضًا."
      },
      {
        "code": "VEH-07-2",
        "type": "ADMINISTRATIVE",
        "title": "Blade and bucket flat on the ground",
        "title_ar": "السكينة والجردل على الأرض",
        "description": "Brake on, engine off, key in the pocket, each time the driver leaves the seat.",
        "description_ar": "الفرملة مشدودة والمحرك مطفأ والمفتاح في الجيب، كلما ترك السائق المقعد."
      },
      {
        "code": "VEH-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Never chase a rolling vehicle",
        "title_ar": "لا تجرِ خلف مركبة تتحرك",
        "description": "Shout, sound the horn and let it hit something.",
        "description_ar": "اصرخ وأطلق البوق واتركها تصطدم."
      }
    ]
  },
  {
    "code": "VEH-08",
    "severity": 5,
    "title": "Crushed during repair",
    "title_ar": "السحق أثناء الإصلاح",
    "description": "A raised tipper body or loader arm comes down when one hose is loosened.",
    "description_ar": "صندوق القلاب أو ذراع اللودر المرفوع يهبط بمجرد فك خرطوم.",
    "controls": [
      {
        "code": "VEH-08-1",
        "type": "ELIMINATION",
        "title": "Repair with everything lowered",
        "title_ar": "أصلح وكل شيء منزل على الأرض",
        "description": "Most greasing and hose work needs no raised part.",
        "description_ar": "معظم أعمال التشحيم والخراطيم لا تحتاج إلى رفع شيء."
      },
      {
        "code": "VEH-08-2",
        "type": "ENGINEERING",
        "title": "Maker's prop under a raised body",
        "title_ar": "دعامة الشركة تحت الصندوق المرفوع",
        "description": "Empty the body first. A jack, a timber or the hydraulics alone protect nobody.",
        "description_ar": "فرّغ الصندوق أولًا. الجك أو قطعة الخشب أو الهيدروليك وحده لا يحمي أحدًا."
      },
      {
        "code": "VEH-08-3",
        "type": "ADMINISTRATIVE",
        "title": "Battery switch off and locked for repairs",
        "title_ar": "مفتاح البطارية مفصول وعليه قفل عند الإصلاح",
        "description": "The mechanic keeps the key, so that nobody starts it from the cab.",
        "description_ar": "المفتاح مع الميكانيكي حتى لا يشغلها أحد من الكابينة."
      }
    ]
  },
  {
    "code": "VEH-09",
    "severity": 5,
    "title": "Riding outside the cab",
    "title_ar": "الركوب خارج الكابينة",
    "description": "People on steps, forks and truck beds fall under the rear wheels.",
    "description_ar": "من يركب على السلم أو الشوكة أو الصندوق يسقط تحت العجلات الخلفية.",
    "controls": [
      {
        "code": "VEH-09-1",
        "type": "ELIMINATION",
        "title": "A bus for the crew",
        "title_ar": "حافلة لنقل العمال",
        "description": "With a seat and a belt for everybody who has to move around the site.",
        "description_ar": "فيها مقعد وحزام لكل من يتنقل داخل الموقع."
      },
      {
        "code": "VEH-09-2",
        "type": "ADMINISTRATIVE",
        "title": "One seat, one person",
        "title_ar": "مقعد واحد لشخص واحد",
        "description": "The driver does not move while anyone stands on the machine.",
        "description_ar": "لا يتحرك السائق ما دام أحد واقفًا على المعدة."
      },
      {
        "code": "VEH-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Climb down facing the machine",
        "title_ar": "انزل ووجهك إلى المعدة",
        "description": "Three points of contact, and look for traffic before the last step.",
        "description_ar": "ثلاث نقاط تماس، وانظر إلى الحركة قبل آخر درجة."
      }
    ]
  },
  {
    "code": "VEH-10",
    "severity": 5,
    "title": "Tyre explodes during inflation",
    "title_ar": "انفجار إطار أثناء النفخ",
    "description": "A split rim flies through a workshop roof, and through anyone leaning over it.",
    "description_ar": "حلقة الجنط تطير فتخترق سقف الورشة، ومن ينحني فوقها.",
    "controls": [
      {
        "code": "VEH-10-1",
        "type": "ENGINEERING",
        "title": "Inflate tyres in a cage",
        "title_ar": "انفخ الإطارات داخل قفص",
        "description": "With a clip-on chuck and a hose long enough to stand 3 m to the side.",
        "description_ar": "بمشبك ثابت وخرطوم يسمح بالوقوف على بُعد 3 م من الجانب."
      },
      {
        "code": "VEH-10-2",
        "type": "ADMINISTRATIVE",
        "title": "Tyre empty before any wheel nut comes off",
        "title_ar": "فرّغ الإطار قبل فك أي صامولة",
        "description": "Take out the valve core, on both tyres of a pair.",
        "description_ar": "أخرج بلف الهواء من إطاري الزوج معًا."
      },
      {
        "code": "VEH-10-3",
        "type": "ADMINISTRATIVE",
        "title": "No welding on a wheel with its tyre on",
        "title_ar": "لا لحام على جنط عليه إطار",
        "description": "Heat can make the tyre explode hours later. Clear everybody from around it, and never stand facing its side.",
        "description_ar": "الحرارة قد تفجر الإطار بعد ساعات. أخلِ المكان حوله، ولا تقف أبدًا في مواجهة جانبه."
      }
    ]
  }
]$$);

select private.add_hazards('MANUAL_HANDLING', $$[
  {
    "code": "MAN-01",
    "severity": 4,
    "title": "Back injured by a heavy lift",
    "title_ar": "إصابة الظهر من رفع ثقيل",
    "description": "A disc that slips on one bad lift ends a working life.",
    "description_ar": "انزلاق غضروفي من رفعة واحدة خاطئة ينهي حياة مهنية.",
    "controls": [
      {
        "code": "MAN-01-1",
        "type": "ELIMINATION",
        "title": "Let a machine carry the load",
        "title_ar": "اترك الحمل لآلة",
        "description": "Have the truck unload at the point of use, and keep a trolley, hoist or pallet truck there.",
        "description_ar": "فرّغ الشاحنة عند مكان الاستعمال، ووفر هناك عربة أو ونشًا يدويًا أو عربة طبالي."
      },
      {
        "code": "MAN-01-2",
        "type": "SUBSTITUTION",
        "title": "Order smaller packs",
        "title_ar": "اطلب عبوات أصغر",
        "description": "Take 20 kg bags instead of 50 kg. Even in the best posture 23 kg is the most that one person should lift.",
        "description_ar": "شكائر 20 كجم بدلًا من 50. وحتى في أفضل وضع لا يرفع شخص واحد أكثر من 23 كجم."
      },
      {
        "code": "MAN-01-3",
        "type": "ADMINISTRATIVE",
        "title": "Lifting index over 1: change the lift",
        "title_ar": "مؤشر الرفع فوق 1: غيّر طريقة الرفع",
        "description": "Bring it closer, higher or lighter and check again. From 3 nobody lifts it by hand.",
        "description_ar": "قرّب الحمل أو ارفع مكانه أو خفف وزنه وأعد الحساب. ومن 3 فأكثر لا يُرفع باليد."
      }
    ]
  },
  {
    "code": "MAN-02",
    "severity": 3,
    "title": "Reaching, bending and twisting",
    "title_ar": "مد الذراعين والانحناء والالتفاف",
    "description": "Half the weight at arm's length strains the back as much as the whole weight at the belt.",
    "description_ar": "نصف الوزن والذراع ممدودة يُجهد الظهر كالوزن كله عند الحزام.",
    "controls": [
      {
        "code": "MAN-02-1",
        "type": "ENGINEERING",
        "title": "Store heavy things at waist height",
        "title_ar": "خزّن الثقيل عند مستوى الوسط",
        "description": "Racks and tables at about 75 cm. Nothing heavy on the floor or above the shoulder.",
        "description_ar": "أرفف وطاولات على نحو 75 سم، ولا شيء ثقيل على الأرض أو فوق الكتف."
      },
      {
        "code": "MAN-02-2",
        "type": "ADMINISTRATIVE",
        "title": "Hold the load against the belt",
        "title_ar": "الحمل ملاصق للحزام",
        "description": "Hands at most 25 cm from the body. Further than 63 cm is no lift for one person.",
        "description_ar": "اليدان على 25 سم من الجسم على الأكثر، وما زاد على 63 سم لا يرفعه شخص واحد."
      },
      {
        "code": "MAN-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Turn the feet, not the back",
        "title_ar": "حرّك قدميك ولا تلف ظهرك",
        "description": "Set the landing place in front of you or two steps away, so that nobody lifts and turns at once.",
        "description_ar": "اجعل مكان الإنزال أمامك أو على بُعد خطوتين، حتى لا يرفع أحد ويلتف معًا."
      }
    ]
  },
  {
    "code": "MAN-03",
    "severity": 4,
    "title": "Load lands on the foot",
    "title_ar": "سقوط الحمل على القدم",
    "description": "Kerbs, pumps and manhole covers slip from wet gloves and break the bones that carry you.",
    "description_ar": "البردورات والمضخات وأغطية الغرف تنزلق من القفاز المبلل وتكسر عظام القدم.",
    "controls": [
      {
        "code": "MAN-03-1",
        "type": "ENGINEERING",
        "title": "Grips, handles or a lifting key",
        "title_ar": "مقابض أو مفتاح رفع",
        "description": "Kerb clamps and cover lifters keep fingers above and feet behind the load.",
        "description_ar": "كماشة البردورات ورافعة الأغطية تُبقي الأصابع فوق الحمل والقدم خلفه."
      },
      {
        "code": "MAN-03-2",
        "type": "ADMINISTRATIVE",
        "title": "Wipe the load dry before lifting",
        "title_ar": "جفف الحمل ونظفه قبل الرفع",
        "description": "Oil, mud and rain make it slip. Try the weight at one corner first.",
        "description_ar": "الزيت والطين والمطر تجعله ينزلق. وجرّب الوزن من ركن واحد أولًا."
      },
      {
        "code": "MAN-03-3",
        "type": "PPE",
        "title": "Boots with steel toe and instep guard",
        "title_ar": "حذاء بمقدمة حديدية وواقٍ لمشط القدم",
        "description": "Sandals and worn-out boots do not pass the gate.",
        "description_ar": "الصندل والحذاء البالي لا يدخلان من البوابة."
      }
    ]
  },
  {
    "code": "MAN-04",
    "severity": 4,
    "title": "Fingers trapped when setting down",
    "title_ar": "انحشار الأصابع عند الإنزال",
    "description": "The last centimetre takes the fingertip.",
    "description_ar": "آخر سنتيمتر هو الذي يقطع طرف الإصبع.",
    "controls": [
      {
        "code": "MAN-04-1",
        "type": "ENGINEERING",
        "title": "Battens under every load",
        "title_ar": "عوارض خشب تحت كل حمل",
        "description": "Lay them before the load arrives, thick enough for a hand in gloves.",
        "description_ar": "ضعها قبل وصول الحمل، بسُمك يسمح بيد داخل قفاز."
      },
      {
        "code": "MAN-04-2",
        "type": "ADMINISTRATIVE",
        "title": "Slide the load home with a bar",
        "title_ar": "ادفع الحمل إلى مكانه بعتلة",
        "description": "Set one edge down, take the hands out, then push.",
        "description_ar": "أنزل حافة واحدة، وأخرج يديك، ثم ادفع."
      },
      {
        "code": "MAN-04-3",
        "type": "PPE",
        "title": "Close-fitting gloves with a rough palm",
        "title_ar": "قفاز ضيق بكف خشن",
        "description": "Loose gloves are caught with the finger inside.",
        "description_ar": "القفاز الواسع ينحشر والإصبع في داخله."
      }
    ]
  },
  {
    "code": "MAN-05",
    "severity": 4,
    "title": "Team lift goes wrong",
    "title_ar": "فشل الرفع الجماعي",
    "description": "One person lets go first, and the others get that share within a second.",
    "description_ar": "يترك أحدهم أولًا، فيحمل الباقون نصيبه في ثانية.",
    "controls": [
      {
        "code": "MAN-05-1",
        "type": "SUBSTITUTION",
        "title": "Beam trolley or hand winch",
        "title_ar": "عربة كمرات أو ونش يدوي",
        "description": "Four people on one pipe are a sign that a tool is missing.",
        "description_ar": "أربعة عمال على ماسورة واحدة دليل على أداة ناقصة."
      },
      {
        "code": "MAN-05-2",
        "type": "ADMINISTRATIVE",
        "title": "One person counts for a team lift",
        "title_ar": "شخص واحد يعد في الرفع الجماعي",
        "description": "Agree on the word for lift and for down, and on what happens when somebody cannot hold on.",
        "description_ar": "اتفقوا على كلمة الرفع وكلمة الإنزال، وعلى ما يحدث إذا عجز أحدهم عن الاستمرار."
      },
      {
        "code": "MAN-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Long loads on the same shoulder",
        "title_ar": "الأحمال الطويلة على الكتف نفسها",
        "description": "People of about the same height, and all step out of the way on the same side.",
        "description_ar": "عمال متقاربون في الطول، والكل يبتعد في الاتجاه نفسه."
      }
    ]
  },
  {
    "code": "MAN-06",
    "severity": 4,
    "title": "Falling with the load",
    "title_ar": "السقوط مع الحمل",
    "description": "With a box before the face nobody sees the step, the cable or the hole.",
    "description_ar": "من يحمل صندوقًا أمام وجهه لا يرى الدرجة ولا الكابل ولا الحفرة.",
    "controls": [
      {
        "code": "MAN-06-1",
        "type": "ELIMINATION",
        "title": "Hoist materials instead of using stairs",
        "title_ar": "ارفع المواد بالرافعة بدل السلم",
        "description": "Tiles, doors and boards go up by hoist or crane to the floor where they are needed.",
        "description_ar": "البلاط والأبواب والألواح تصعد بها أو بالونش إلى الدور المطلوب."
      },
      {
        "code": "MAN-06-2",
        "type": "ENGINEERING",
        "title": "Clear, lit route before the first trip",
        "title_ar": "طريق خالٍ ومضاء قبل أول نقلة",
        "description": "Walk it empty-handed. Ramps replace single steps.",
        "description_ar": "امشِ فيه دون حمل أولًا. وضع منحدرًا بدل الدرجة المنفردة."
      },
      {
        "code": "MAN-06-3",
        "type": "ADMINISTRATIVE",
        "title": "See over the load or split it",
        "title_ar": "إن حجب الحمل الرؤية فقسّمه",
        "description": "If it cannot be split, a second person walks ahead and calls each step.",
        "description_ar": "إن تعذر تقسيمه يمشي أمامك شخص ثانٍ ينبهك إلى كل درجة."
      }
    ]
  },
  {
    "code": "MAN-07",
    "severity": 5,
    "title": "Trolley or pallet truck runs away",
    "title_ar": "انفلات العربة أو عربة الطبالي",
    "description": "On a ramp a tonne of tiles presses whoever tries to hold it against the wall.",
    "description_ar": "على المنحدر يدفع طن من البلاط من يحاول إيقافه إلى الحائط.",
    "controls": [
      {
        "code": "MAN-07-1",
        "type": "ELIMINATION",
        "title": "No pallet trucks on slopes",
        "title_ar": "لا عربات طبالي على المنحدرات",
        "description": "Use a forklift or split the pallet.",
        "description_ar": "استعمل رافعة شوكية أو قسّم الطبلية."
      },
      {
        "code": "MAN-07-2",
        "type": "ENGINEERING",
        "title": "Trolley with a working brake, load strapped",
        "title_ar": "عربة بفرامل تعمل وحمل مربوط",
        "description": "Stacks stay below eye level and tied to the trolley.",
        "description_ar": "لا تتجاوز الرصة مستوى العين، وتُربط في العربة."
      },
      {
        "code": "MAN-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Push trolleys, do not pull them",
        "title_ar": "ادفع العربة ولا تسحبها",
        "description": "On a ramp stay above it. If it goes, let go and shout.",
        "description_ar": "ابقَ على المنحدر أعلى منها. إن أفلتت فاتركها واصرخ."
      }
    ]
  },
  {
    "code": "MAN-08",
    "severity": 4,
    "title": "Cut by sheet metal, glass or banding",
    "title_ar": "جروح من الصاج أو الزجاج أو أحزمة التغليف",
    "description": "A steel strap under tension springs at the face, and a sheet that slips opens the wrist.",
    "description_ar": "الشريط الحديدي المشدود يقفز نحو الوجه، واللوح الذي ينزلق يفتح الرسغ.",
    "controls": [
      {
        "code": "MAN-08-1",
        "type": "ENGINEERING",
        "title": "Suction cups and sheet carriers",
        "title_ar": "شفاطات وحوامل ألواح",
        "description": "Two people for each pane or sheet, and no carrying in wind.",
        "description_ar": "شخصان لكل لوح، ولا نقل مع الريح."
      },
      {
        "code": "MAN-08-2",
        "type": "ADMINISTRATIVE",
        "title": "Cut steel straps from the side",
        "title_ar": "اقطع أشرطة التغليف من الجانب",
        "description": "With a strap cutter, one hand holding the end down, everyone else back.",
        "description_ar": "بمقص الأشرطة، ويد تضغط على الطرف، والباقون بعيدون."
      },
      {
        "code": "MAN-08-3",
        "type": "PPE",
        "title": "Cut-proof gloves and sleeves",
        "title_ar": "قفاز وأكمام ضد القطع",
        "description": "Wear goggles when opening bundles. Press hard on a deep cut and call first aid.",
        "description_ar": "البس نظارة عند فتح الربطات. الجرح العميق: اضغط عليه بقوة واطلب الإسعاف."
      }
    ]
  },
  {
    "code": "MAN-09",
    "severity": 5,
    "title": "Stack falls over",
    "title_ar": "سقوط الرصة",
    "description": "Bags, pipes and boards look stable until one is pulled from the middle.",
    "description_ar": "الشكائر والمواسير والألواح تبدو ثابتة حتى تُسحب واحدة من وسطها.",
    "controls": [
      {
        "code": "MAN-09-1",
        "type": "ENGINEERING",
        "title": "Chocks and posts for what rolls",
        "title_ar": "خوابير وقوائم لكل ما يتدحرج",
        "description": "Pipes lie in racks or between posts, on level ground.",
        "description_ar": "المواسير في حوامل أو بين قوائم، على أرض مستوية."
      },
      {
        "code": "MAN-09-2",
        "type": "ADMINISTRATIVE",
        "title": "Lay bags crosswise, ten high",
        "title_ar": "رص الشكائر متعاكسة وبحد عشر طبقات",
        "description": "Step each side in, and keep stacks away from edges and fresh walls.",
        "description_ar": "اجعل الرصة تضيق إلى أعلى، بعيدة عن الحواف والجدران الحديثة."
      },
      {
        "code": "MAN-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Take from the top of a stack only",
        "title_ar": "خذ من أعلى الرصة فقط",
        "description": "If it leans, nobody straightens it by hand. Clear the area and use a machine.",
        "description_ar": "إذا مالت فلا يعدلها أحد بيده. أخلِ المكان واستعمل معدة."
      }
    ]
  },
  {
    "code": "MAN-10",
    "severity": 5,
    "title": "Heat collapse during heavy carrying",
    "title_ar": "الانهيار من الحر أثناء الحمل",
    "description": "Carrying in the summer sun kills strong young people, mostly in their first week.",
    "description_ar": "الحمل تحت شمس الصيف يقتل شبابًا أقوياء، وغالبًا في أسبوعهم الأول.",
    "controls": [
      {
        "code": "MAN-10-1",
        "type": "ADMINISTRATIVE",
        "title": "Carry early, rest in the shade",
        "title_ar": "انقل مبكرًا واسترح في الظل",
        "description": "No carrying in the midday hours. Cool water every 20 minutes, and half loads for newcomers.",
        "description_ar": "لا نقل في ساعات الظهيرة. مياه باردة كل 20 دقيقة، ونصف الحمل للعمال الجدد."
      },
      {
        "code": "MAN-10-2",
        "type": "ADMINISTRATIVE",
        "title": "Work in pairs in the heat",
        "title_ar": "اعملوا أزواجًا في الحر",
        "description": "Whoever stumbles, stops sweating or answers oddly goes into the shade at once.",
        "description_ar": "من يتعثر أو يتوقف عرقه أو يجيب بغرابة يُنقل إلى الظل فورًا."
      },
      {
        "code": "MAN-10-3",
        "type": "ADMINISTRATIVE",
        "title": "Heat collapse: cool the body and call at once",
        "title_ar": "انهيار من الحر: برّد الجسم فورًا واتصل",
        "description": "Confused or fainting is an emergency. Wet the whole body with cold water and fan it until the ambulance comes.",
        "description_ar": "التشوش أو الإغماء حالة طارئة. بلل الجسم كله بماء بارد وهوِّه حتى تصل الإسعاف."
      }
    ]
  }
]$$);
