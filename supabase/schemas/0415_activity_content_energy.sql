-- Electricity, machines and tools.

select private.add_hazards('ELECTRICAL', $$[
  {
    "code": "ELE-01",
    "severity": 5,
    "title": "Touching a live conductor",
    "title_ar": "لمس موصل مكهرب",
    "description": "230 V through wet hands stops a heart. Many victims thought that the circuit was off.",
    "description_ar": "230 فولت عبر يد مبتلة توقف القلب، وكثير من الضحايا ظنوا أن الدائرة مفصولة.",
    "controls": [
      {
        "code": "ELE-01-1",
        "type": "ELIMINATION",
        "title": "Switch off, lock, prove dead",
        "title_ar": "افصل وضع قفلك وتأكد من غياب الجهد",
        "description": "Test every conductor at the place of work, also against earth, with a tester that was tried before and after.",
        "description_ar": "اختبر كل موصل في مكان العمل، ومع الأرضي أيضًا، بجهاز جُرّب قبل الاختبار وبعده."
      },
      {
        "code": "ELE-01-2",
        "type": "ENGINEERING",
        "title": "Cover live parts beside the work",
        "title_ar": "غطِّ الأجزاء المكهربة المجاورة",
        "description": "Insulating shutters or mats over busbars that have to stay on, and panel doors locked.",
        "description_ar": "حواجز أو فرشات عازلة فوق القضبان التي تبقى موصولة، وأبواب اللوحات مقفولة."
      },
      {
        "code": "ELE-01-3",
        "type": "ADMINISTRATIVE",
        "title": "Live work only for testing, by permit",
        "title_ar": "العمل على المكهرب للقياس فقط وبتصريح",
        "description": "Two qualified people, one of them beside the switch. Repairs wait for the shutdown.",
        "description_ar": "شخصان مؤهلان أحدهما بجوار المفتاح، والإصلاح ينتظر فصل التيار."
      },
      {
        "code": "ELE-01-4",
        "type": "PPE",
        "title": "Insulating gloves tested within six months",
        "title_ar": "قفاز عازل مختبر خلال ستة أشهر",
        "description": "Blow them up and look for pinholes before each use. No rings, watches or metal frames.",
        "description_ar": "انفخه وابحث عن الثقوب قبل كل استعمال. ولا خواتم ولا ساعات ولا نظارات معدنية."
      }
    ]
  },
  {
    "code": "ELE-02",
    "severity": 5,
    "title": "Arc flash at a panel",
    "title_ar": "وميض قوس كهربائي في اللوحة",
    "description": "A dropped screwdriver across busbars makes a fireball hotter than a furnace and lights ordinary clothes.",
    "description_ar": "مفك يسقط بين القضبان يصنع كرة نار أسخن من الفرن، ويشعل الملابس العادية.",
    "controls": [
      {
        "code": "ELE-02-1",
        "type": "ELIMINATION",
        "title": "Switch breakers from a distance",
        "title_ar": "شغّل القواطع عن بُعد",
        "description": "Use the remote control or the motor drive, with the door closed and nobody in the room.",
        "description_ar": "استعمل التحكم عن بُعد أو المحرك، والباب مغلق والغرفة خالية."
      },
      {
        "code": "ELE-02-2",
        "type": "ADMINISTRATIVE",
        "title": "Read the arc label before opening a panel",
        "title_ar": "اقرأ ملصق القوس قبل فتح اللوحة",
        "description": "No label, no opening under voltage. Others stay outside the distance that it names.",
        "description_ar": "لا ملصق، لا فتح تحت الجهد. ويبقى الآخرون خارج المسافة المكتوبة عليه."
      },
      {
        "code": "ELE-02-3",
        "type": "PPE",
        "title": "Arc-rated suit and face shield",
        "title_ar": "بدلة وواقي وجه ضد القوس",
        "description": "To the rating on the label, also for racking and for proving dead. Cotton below, no polyester.",
        "description_ar": "بالدرجة المكتوبة على الملصق، وللاختبار والسحب أيضًا. وتحتها قطن وليس بوليستر."
      }
    ]
  },
  {
    "code": "ELE-03",
    "severity": 5,
    "title": "Shock from a site socket or extension",
    "title_ar": "صعق من مقبس مؤقت أو وصلة",
    "description": "Site cables lie in water, under wheels and in doors. A tool with a broken earth feels normal until somebody stands on wet ground.",
    "description_ar": "كابلات الموقع في الماء وتحت العجلات وفي الأبواب. والعدة ذات الأرضي المقطوع تبدو سليمة حتى تقف على أرض مبتلة.",
    "controls": [
      {
        "code": "ELE-03-1",
        "type": "SUBSTITUTION",
        "title": "Battery tools in wet places",
        "title_ar": "أدوات بالبطارية في الأماكن المبتلة",
        "description": "Where a cable is needed, supply it at 110 V or less through an isolating transformer.",
        "description_ar": "إذا لزم كابل فغذّه بـ110 فولت أو أقل عبر محول عازل."
      },
      {
        "code": "ELE-03-2",
        "type": "ENGINEERING",
        "title": "Earth-leakage breaker on each site outlet",
        "title_ar": "قاطع تسريب أرضي على كل مقبس مؤقت",
        "description": "Without one, every cable and tool must be on the documented earth-testing programme.",
        "description_ar": "دونه يجب أن تكون كل وصلة وعدة ضمن برنامج موثق لفحص موصلات التأريض."
      },
      {
        "code": "ELE-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Press the breaker's test button each morning",
        "title_ar": "اضغط زر اختبار القاطع كل صباح",
        "description": "If it does not trip, the board stays off until the electrician has changed it.",
        "description_ar": "إذا لم يفصل تبقى اللوحة مفصولة حتى يغيره الكهربائي."
      },
      {
        "code": "ELE-03-4",
        "type": "ADMINISTRATIVE",
        "title": "Hang cables up, cut damaged plugs off",
        "title_ar": "علّق الكابلات واقطع الفيش التالفة",
        "description": "No taped joints and no bare wires pushed into sockets. Run cables 2.5 m up or under a ramp.",
        "description_ar": "لا وصلات بشريط لاصق ولا أسلاك عارية في المقابس. مد الكابلات على ارتفاع 2.5 م أو تحت مطب واقٍ."
      }
    ]
  },
  {
    "code": "ELE-04",
    "severity": 5,
    "title": "Power returns from another source",
    "title_ar": "عودة التيار من مصدر آخر",
    "description": "Generators, UPS and solar panels feed back into a board that is switched off at the mains.",
    "description_ar": "المولدات ووحدات عدم انقطاع التيار والألواح الشمسية تغذي لوحة مفصولة من المصدر الرئيسي.",
    "controls": [
      {
        "code": "ELE-04-1",
        "type": "ENGINEERING",
        "title": "Changeover switch that cannot join two supplies",
        "title_ar": "مفتاح تحويل لا يجمع مصدرين",
        "description": "A site generator is never plugged into a building socket.",
        "description_ar": "لا يوصل مولد الموقع أبدًا في مقبس داخل المبنى."
      },
      {
        "code": "ELE-04-2",
        "type": "ADMINISTRATIVE",
        "title": "Lock every feed: standby, solar, control",
        "title_ar": "ضع قفلك على كل مصدر: احتياطي وشمسي وتحكم",
        "description": "Find them on the drawing, then walk to each switch. A board can have four.",
        "description_ar": "حددها على الرسم ثم اذهب إلى كل مفتاح. قد يكون للوحة الواحدة أربعة مصادر."
      },
      {
        "code": "ELE-04-3",
        "type": "ADMINISTRATIVE",
        "title": "Treat solar cables as live by day",
        "title_ar": "اعتبر كابلات الألواح الشمسية مكهربة نهارًا",
        "description": "They stay live with every switch open. Cover the panels or open the strings in the maker's order.",
        "description_ar": "تبقى مكهربة ولو فُتحت كل المفاتيح. غطِّ الألواح أو افصل السلاسل بترتيب الشركة المصنعة."
      }
    ]
  },
  {
    "code": "ELE-05",
    "severity": 5,
    "title": "Charge left in cables and capacitors",
    "title_ar": "شحنة باقية في الكابلات والمكثفات",
    "description": "A long cable or a capacitor bank kills minutes after it was switched off.",
    "description_ar": "الكابل الطويل أو بنك المكثفات يقتل بعد فصله بدقائق.",
    "controls": [
      {
        "code": "ELE-05-1",
        "type": "ENGINEERING",
        "title": "Discharge and earth before touching",
        "title_ar": "فرّغ الشحنة وأرّض قبل اللمس",
        "description": "With the insulated stick, each phase to earth. The earths stay on while people work.",
        "description_ar": "بالعصا العازلة، كل طور مع الأرض. ويبقى التأريض مركبًا طوال العمل."
      },
      {
        "code": "ELE-05-2",
        "type": "ADMINISTRATIVE",
        "title": "Wait the discharge time on the cover",
        "title_ar": "انتظر مدة التفريغ المكتوبة على الغطاء",
        "description": "Drives and UPS state it, often 5 to 15 minutes. Then measure the DC terminals.",
        "description_ar": "مغيرات السرعة ووحدات التغذية تذكرها، وغالبًا من 5 إلى 15 دقيقة. ثم قِس أطراف التيار المستمر."
      },
      {
        "code": "ELE-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Guard the far end of a cable under test",
        "title_ar": "حارس عند الطرف الآخر لكابل تحت الاختبار",
        "description": "Discharge it for longer than it was tested, before anyone comes near.",
        "description_ar": "فرّغه مدة أطول من مدة الاختبار قبل أن يقترب أحد."
      }
    ]
  },
  {
    "code": "ELE-06",
    "severity": 5,
    "title": "Drilling into a hidden cable",
    "title_ar": "ثقب كابل مخفي في الحائط",
    "description": "The drill finds what the drawing lost, above sockets and below switches most of all.",
    "description_ar": "الشنيور يجد ما ضاع من الرسم، وخاصة فوق المقابس وتحت المفاتيح.",
    "controls": [
      {
        "code": "ELE-06-1",
        "type": "ELIMINATION",
        "title": "Switch off what runs in the wall",
        "title_ar": "افصل ما يمر في الحائط",
        "description": "Take the whole floor if nobody knows which circuit it is.",
        "description_ar": "إن لم يعرف أحد أي دائرة هي فافصل الدور كله."
      },
      {
        "code": "ELE-06-2",
        "type": "ADMINISTRATIVE",
        "title": "Scan the wall before the first hole",
        "title_ar": "اكشف على الحائط قبل أول ثقب",
        "description": "Draw the found lines on the wall and stay 0.15 m away.",
        "description_ar": "ارسم المسارات على الحائط وابتعد عنها 0.15 م."
      },
      {
        "code": "ELE-06-3",
        "type": "ADMINISTRATIVE",
        "title": "Stop drilling at the first spark or click",
        "title_ar": "أوقف الثقب عند أول شرارة أو فصل",
        "description": "Leave the drill in the hole, switch off at the board, call the electrician. Do not reset and go on.",
        "description_ar": "اترك الشنيور في مكانه وافصل من اللوحة واطلب الكهربائي. لا تعِد التوصيل وتكمل."
      }
    ]
  },
  {
    "code": "ELE-07",
    "severity": 5,
    "title": "Broken earth or neutral",
    "title_ar": "انقطاع الأرضي أو التعادل",
    "description": "Every metal housing on the board becomes live at once, and no fuse blows.",
    "description_ar": "كل جسم معدني على اللوحة يصبح مكهربًا دفعة واحدة، دون أن يفصل أي فيوز.",
    "controls": [
      {
        "code": "ELE-07-1",
        "type": "ENGINEERING",
        "title": "Earth rod, and metal frames bonded to it",
        "title_ar": "قضيب تأريض وأجسام معدنية مربوطة به",
        "description": "Generator, boards, cabins and steel scaffolds are bonded, and measured before first use.",
        "description_ar": "المولد واللوحات والكرفانات والسقالات المعدنية مربوطة ومقيسة قبل أول استعمال."
      },
      {
        "code": "ELE-07-2",
        "type": "ADMINISTRATIVE",
        "title": "Neutral disconnected last, connected first",
        "title_ar": "التعادل آخر ما يُفك وأول ما يُربط",
        "description": "Check its tightness on three-phase boards. A loose one burns lamps and motors first.",
        "description_ar": "راجع إحكامه في اللوحات ثلاثية الأطوار، فالمرتخي يحرق اللمبات والمحركات أولًا."
      },
      {
        "code": "ELE-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Tingling from metal: switch off and report",
        "title_ar": "تنميل من معدن: افصل وبلّغ",
        "description": "A light shock from a tap, door or mixer is the only warning. Mark it and find the fault.",
        "description_ar": "صدمة خفيفة من حنفية أو باب أو خلاطة هي الإنذار الوحيد. علّمها وابحث عن العطل."
      }
    ]
  },
  {
    "code": "ELE-08",
    "severity": 5,
    "title": "Second victim after a shock",
    "title_ar": "ضحية ثانية بعد الصعق",
    "description": "The colleague who pulls the victim by the hand is caught as well. The heart has about five minutes.",
    "description_ar": "الزميل الذي يسحبه بيده يُصعق معه، والقلب أمامه نحو خمس دقائق.",
    "controls": [
      {
        "code": "ELE-08-1",
        "type": "ENGINEERING",
        "title": "Red emergency switch that everybody knows",
        "title_ar": "مفتاح طوارئ أحمر يعرفه الجميع",
        "description": "Show it on the first day and keep the way to it clear.",
        "description_ar": "عرّف به كل عامل في يومه الأول، واترك الطريق إليه خاليًا."
      },
      {
        "code": "ELE-08-2",
        "type": "ADMINISTRATIVE",
        "title": "Switch off before touching the victim",
        "title_ar": "افصل التيار قبل لمس المصاب",
        "description": "No switch in reach: push with dry wood or plastic. High voltage: stay away until the owner has cut it off.",
        "description_ar": "لا مفتاح قريب: ادفعه بخشب أو بلاستيك جاف. جهد عالٍ: ابتعد حتى يفصله المالك."
      },
      {
        "code": "ELE-08-3",
        "type": "ADMINISTRATIVE",
        "title": "Press the chest at once, fetch the defibrillator",
        "title_ar": "اضغط على الصدر فورًا وأحضر جهاز الصدمات",
        "description": "Two trained people on each shift, and the device within three minutes of the boards.",
        "description_ar": "مدربان اثنان في كل وردية، وجهاز الصدمات على بُعد ثلاث دقائق من اللوحات."
      },
      {
        "code": "ELE-08-4",
        "type": "ADMINISTRATIVE",
        "title": "Hospital after every shock",
        "title_ar": "المستشفى بعد كل صعق",
        "description": "Feeling fine means nothing: the heart can fail hours later, and the burn is inside.",
        "description_ar": "حتى لو شعر أنه بخير. قد يضطرب القلب بعد ساعات، والحرق من الداخل."
      }
    ]
  }
]$$);

select private.add_hazards('ISOLATION', $$[
  {
    "code": "ISO-01",
    "severity": 5,
    "title": "Machine starts with someone inside",
    "title_ar": "تشغيل الآلة وفي داخلها شخص",
    "description": "A colleague in the control room sees a stopped conveyor and presses start.",
    "description_ar": "زميل في غرفة التحكم يرى السير متوقفًا فيضغط زر التشغيل.",
    "controls": [
      {
        "code": "ISO-01-1",
        "type": "ENGINEERING",
        "title": "Each person's own lock on every isolator",
        "title_ar": "قفل شخصي لكل فرد على كل نقطة عزل",
        "description": "The only key is in that person's pocket. Stop buttons and control systems are no isolation.",
        "description_ar": "المفتاح الوحيد في جيب صاحبه. زر الإيقاف ونظام التحكم ليسا عزلًا."
      },
      {
        "code": "ISO-01-2",
        "type": "ADMINISTRATIVE",
        "title": "Try to start it before reaching in",
        "title_ar": "جرّب التشغيل قبل مد يدك",
        "description": "Everybody stands clear. If it stays still, put the button back to stop.",
        "description_ar": "يبتعد الجميع أولًا. إذا لم تتحرك الآلة فأعد المفتاح إلى وضع الإيقاف."
      },
      {
        "code": "ISO-01-3",
        "type": "ADMINISTRATIVE",
        "title": "Tag on each lock: name, phone, date",
        "title_ar": "بطاقة على كل قفل: الاسم والهاتف والتاريخ",
        "description": "A tag explains the lock. It never replaces it.",
        "description_ar": "البطاقة تشرح القفل ولا تحل محله أبدًا."
      }
    ]
  },
  {
    "code": "ISO-02",
    "severity": 5,
    "title": "One energy source missed",
    "title_ar": "نسيان أحد مصادر الطاقة",
    "description": "Power is locked, but air, steam, a spring or the next conveyor still moves the machine.",
    "description_ar": "الكهرباء عليها قفل، لكن الهواء أو البخار أو زنبركًا أو السير التالي ما زال يحرك الآلة.",
    "controls": [
      {
        "code": "ISO-02-1",
        "type": "ENGINEERING",
        "title": "A lockable isolation point for each source",
        "title_ar": "نقطة عزل قابلة للقفل لكل مصدر",
        "description": "Where a valve has no place for a lock, chain it or fit a cover, and have it changed at the next shutdown.",
        "description_ar": "إن لم يكن للمحبس مكان للقفل فقيّده بسلسلة أو غطاء، واستبدله في أول توقف."
      },
      {
        "code": "ISO-02-2",
        "type": "ADMINISTRATIVE",
        "title": "Walk the energy list with the operator",
        "title_ar": "راجع مصادر الطاقة على الطبيعة مع المشغل",
        "description": "Count them all: electric, hydraulic, air, gravity, spring, heat, chemical. The number matches this task.",
        "description_ar": "عُدّها كلها: كهرباء وهيدروليك وهواء وجاذبية وزنبرك وحرارة وكيماويات. العدد يطابق هذه المهمة."
      },
      {
        "code": "ISO-02-3",
        "type": "ADMINISTRATIVE",
        "title": "One isolation sheet for each machine",
        "title_ar": "ورقة عزل لكل آلة",
        "description": "With a photo of every isolation point, corrected on the spot when something is different.",
        "description_ar": "فيها صورة لكل نقطة عزل، وتُصحح فورًا إذا اختلف شيء."
      }
    ]
  },
  {
    "code": "ISO-03",
    "severity": 5,
    "title": "Raised part drops",
    "title_ar": "هبوط جزء مرفوع",
    "description": "A press ram, lift table or conveyor weight comes down when the pressure leaks off.",
    "description_ar": "رأس المكبس أو طاولة الرفع أو ثقل السير يهبط مع تسرب الضغط.",
    "controls": [
      {
        "code": "ISO-03-1",
        "type": "ELIMINATION",
        "title": "Lower raised parts before locking",
        "title_ar": "أنزل الأجزاء المرفوعة قبل القفل",
        "description": "Bring everything to its lowest position. What lies on the floor cannot fall.",
        "description_ar": "أنزل كل شيء إلى أدنى وضع، فما يستقر على الأرض لا يسقط."
      },
      {
        "code": "ISO-03-2",
        "type": "ENGINEERING",
        "title": "Steel pins or blocks under what stays up",
        "title_ar": "بنوز أو دعامات حديد تحت ما يبقى مرفوعًا",
        "description": "Use the maker's own, fully seated, and let the weight down onto it.",
        "description_ar": "استعمل ما توفره الشركة المصنعة، في مكانه تمامًا، وحمّل الوزن عليه."
      },
      {
        "code": "ISO-03-3",
        "type": "ADMINISTRATIVE",
        "title": "No hand below a load held by hydraulics",
        "title_ar": "لا يد تحت حمل يمسكه الهيدروليك وحده",
        "description": "Holding valves leak. The supervisor checks the prop before anyone reaches in.",
        "description_ar": "صمامات التثبيت تسرّب. يراجع المشرف الدعامة قبل أن يمد أحد يده."
      }
    ]
  },
  {
    "code": "ISO-04",
    "severity": 5,
    "title": "Trapped pressure bursts out",
    "title_ar": "انطلاق ضغط محبوس",
    "description": "Oil at 200 bar goes through a glove and into the hand, and an air cylinder strikes when its hose is cut.",
    "description_ar": "زيت بضغط 200 بار يخترق القفاز واليد، وأسطوانة الهواء تضرب عند فك خرطومها.",
    "controls": [
      {
        "code": "ISO-04-1",
        "type": "ENGINEERING",
        "title": "Bleed pressure to zero, leave drains open",
        "title_ar": "صرّف الضغط واترك محابس التصريف مفتوحة",
        "description": "Vent, accumulator and both sides of each cylinder, with the drain locked open.",
        "description_ar": "التنفيس والمجمّع وجانبي كل أسطوانة، وعلى محبس التصريف قفل يبقيه مفتوحًا."
      },
      {
        "code": "ISO-04-2",
        "type": "ADMINISTRATIVE",
        "title": "Read a pressure gauge where you work",
        "title_ar": "اقرأ عداد ضغط عند مكان العمل",
        "description": "One near the pump says nothing about a blocked line. Loosen the joint on the side away from you.",
        "description_ar": "العداد قرب المضخة لا يكشف خطًا مسدودًا. فك الوصلة من الجهة البعيدة عنك."
      },
      {
        "code": "ISO-04-3",
        "type": "ADMINISTRATIVE",
        "title": "Oil under the skin: surgery at once",
        "title_ar": "زيت تحت الجلد: جراحة فورًا",
        "description": "A tiny hole without pain still costs the hand. Go to hospital and say high-pressure injection.",
        "description_ar": "ثقب صغير بلا ألم قد يُفقدك اليد. اذهب إلى المستشفى وقل إنه حقن بضغط عالٍ."
      }
    ]
  },
  {
    "code": "ISO-05",
    "severity": 5,
    "title": "Steam, acid or gas through a closed valve",
    "title_ar": "مرور بخار أو حمض أو غاز من محبس مغلق",
    "description": "Old valves pass. The flange opens, and the pipe is full.",
    "description_ar": "المحابس القديمة تمرر. تفتح الفلنشة فتجد الماسورة ممتلئة.",
    "controls": [
      {
        "code": "ISO-05-1",
        "type": "ELIMINATION",
        "title": "Take out a piece of the pipe",
        "title_ar": "فك قطعة من الخط",
        "description": "An air gap is the only valve that never leaks. Blank the open end on the live side.",
        "description_ar": "الفراغ هو المحبس الوحيد الذي لا يسرّب. وسد الطرف المتصل بالمصدر."
      },
      {
        "code": "ISO-05-2",
        "type": "ENGINEERING",
        "title": "Spade the line, or double block and bleed",
        "title_ar": "صفيحة سد أو محبسان بينهما تصريف",
        "description": "The spade is rated, numbered and listed. One closed valve is not enough for entry or hot work.",
        "description_ar": "الصفيحة تتحمل الضغط ومرقمة ومسجلة. ولا يكفي محبس واحد للدخول أو للأعمال الساخنة."
      },
      {
        "code": "ISO-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Drain, flush and cool the line first",
        "title_ar": "صرّف الخط واغسله وبرّده أولًا",
        "description": "Open the lowest drain and make sure that it runs: a blocked one looks like an empty pipe.",
        "description_ar": "افتح أدنى نقطة تصريف وتأكد أنها تصرّف فعلًا، فالمسدودة توهمك أن الخط فارغ."
      },
      {
        "code": "ISO-05-4",
        "type": "PPE",
        "title": "Face shield and suit for the first joint",
        "title_ar": "واقي وجه وبدلة عند فتح أول وصلة",
        "description": "Rated for what was in the line, until it has been seen empty.",
        "description_ar": "مناسبان لما كان في الخط، حتى يُرى فارغًا."
      }
    ]
  },
  {
    "code": "ISO-06",
    "severity": 5,
    "title": "One crew starts while another works",
    "title_ar": "طاقم يشغّل وآخر ما زال يعمل",
    "description": "The electricians finish, take off their lock and start up, with the fitters still in the gearbox.",
    "description_ar": "ينتهي الكهربائيون ويرفعون قفلهم ويشغلون، والميكانيكيون ما زالوا داخل الآلة.",
    "controls": [
      {
        "code": "ISO-06-1",
        "type": "ENGINEERING",
        "title": "Lock box with a lock of each person",
        "title_ar": "صندوق أقفال عليه قفل كل فرد",
        "description": "Keys of all isolation points go into it. The last lock off opens it, and nothing earlier.",
        "description_ar": "فيه مفاتيح كل نقاط العزل، ولا يُفتح إلا برفع آخر قفل."
      },
      {
        "code": "ISO-06-2",
        "type": "ADMINISTRATIVE",
        "title": "One coordinator for all crews",
        "title_ar": "منسق واحد لكل الأطقم",
        "description": "The coordinator keeps the list of people, and each crew leader reports there and to nobody else.",
        "description_ar": "معه قائمة الأفراد، ويبلغه رئيس كل طاقم وليس أي شخص آخر."
      },
      {
        "code": "ISO-06-3",
        "type": "ADMINISTRATIVE",
        "title": "No lock, no work",
        "title_ar": "لا قفل، لا عمل",
        "description": "Visitors, helpers and contractors hang one as well, before they step over the barrier.",
        "description_ar": "الزوار والمساعدون والمقاولون يضعون أقفالهم أيضًا قبل تجاوز الحاجز."
      }
    ]
  },
  {
    "code": "ISO-07",
    "severity": 5,
    "title": "Machine unlocked at shift change",
    "title_ar": "فك العزل عند تبديل الوردية",
    "description": "For ten minutes nobody's lock is on, and somebody clears the alarm and starts.",
    "description_ar": "لعشر دقائق لا يوجد قفل لأحد، فيمسح شخص الإنذار ويشغّل.",
    "controls": [
      {
        "code": "ISO-07-1",
        "type": "ENGINEERING",
        "title": "New lock on before the old one comes off",
        "title_ar": "القفل الجديد قبل رفع القفل القديم",
        "description": "Both shifts meet at the isolation point.",
        "description_ar": "تلتقي الورديتان عند نقطة العزل."
      },
      {
        "code": "ISO-07-2",
        "type": "ADMINISTRATIVE",
        "title": "Hand over what is open and half done",
        "title_ar": "سلّم الوردية التالية ما لم يكتمل",
        "description": "Walk the job together and test again that it does not start.",
        "description_ar": "مرّوا على ما هو مفتوح معًا، واختبروا مرة أخرى أن الآلة لا تعمل."
      },
      {
        "code": "ISO-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Shift leader's lock stays on long jobs",
        "title_ar": "قفل رئيس الوردية يبقى في الأعمال الطويلة",
        "description": "It holds the isolation while personal locks come and go.",
        "description_ar": "يحفظ العزل بينما تتبدل الأقفال الشخصية."
      }
    ]
  },
  {
    "code": "ISO-08",
    "severity": 5,
    "title": "Somebody cuts off a lock",
    "title_ar": "قص قفل شخص آخر",
    "description": "Production waits, the owner of the lock is at lunch, and comes back through the other door.",
    "description_ar": "الإنتاج ينتظر وصاحب القفل في الراحة، ثم يعود من الباب الآخر.",
    "controls": [
      {
        "code": "ISO-08-1",
        "type": "ENGINEERING",
        "title": "Bolt cutter kept under signature",
        "title_ar": "مقص الأقفال في عهدة بتوقيع",
        "description": "It lies in the shift manager's office and goes out for one named lock at a time.",
        "description_ar": "في مكتب مدير الوردية، ولا يخرج إلا لقفل واحد محدد."
      },
      {
        "code": "ISO-08-2",
        "type": "ADMINISTRATIVE",
        "title": "Only the owner takes a lock off",
        "title_ar": "صاحب القفل وحده يرفعه",
        "description": "Owner gone home: phone, search the machine, and make sure that they know before they start again.",
        "description_ar": "غادر الموقع؟ اتصل به، وفتش الآلة، وتأكد أنه علم قبل أن يعود إلى العمل."
      },
      {
        "code": "ISO-08-3",
        "type": "ADMINISTRATIVE",
        "title": "A cut lock is reported like an injury",
        "title_ar": "قص القفل يُبلَّغ عنه كإصابة",
        "description": "The site manager hears of it the same day, also when a manager did it.",
        "description_ar": "يعلم به مدير الموقع في اليوم نفسه، حتى لو كان الفاعل مديرًا."
      }
    ]
  },
  {
    "code": "ISO-09",
    "severity": 5,
    "title": "Wrong machine isolated",
    "title_ar": "عزل الآلة الخطأ",
    "description": "Pump B is locked, the work is on pump A, and both look the same from behind.",
    "description_ar": "القفل على المضخة ب والعمل على المضخة أ، وهما متشابهتان من الخلف.",
    "controls": [
      {
        "code": "ISO-09-1",
        "type": "ENGINEERING",
        "title": "Same number on machine, switch and valve",
        "title_ar": "رقم واحد على الآلة والمفتاح والمحبس",
        "description": "In letters that can be read from where people stand, front and back.",
        "description_ar": "بخط يُقرأ من مكان الوقوف، من الأمام والخلف."
      },
      {
        "code": "ISO-09-2",
        "type": "ADMINISTRATIVE",
        "title": "Point at the machine together",
        "title_ar": "أشيروا إلى الآلة معًا",
        "description": "Operator and worker touch the machine, read the number aloud, then go to the switch.",
        "description_ar": "يلمس المشغل والعامل الآلة ويقرآن الرقم بصوت عالٍ، ثم يذهبان إلى المفتاح."
      },
      {
        "code": "ISO-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Prove it dead at the machine itself",
        "title_ar": "تأكد من الفصل عند الآلة نفسها",
        "description": "Measure and try where people will work, not only at the board.",
        "description_ar": "قِس وجرّب حيث سيعمل الناس، وليس عند اللوحة فقط."
      }
    ]
  },
  {
    "code": "ISO-10",
    "severity": 5,
    "title": "Restart after the work",
    "title_ar": "التشغيل بعد انتهاء العمل",
    "description": "A forgotten spanner flies, or somebody is still behind the guard.",
    "description_ar": "مفتاح منسي يطير، أو عامل ما زال خلف الواقي.",
    "controls": [
      {
        "code": "ISO-10-1",
        "type": "ENGINEERING",
        "title": "Guards back on before locks come off",
        "title_ar": "أعد الواقيات قبل رفع الأقفال",
        "description": "The machine is not tried with open covers, not even for a second.",
        "description_ar": "لا تُجرَّب الآلة وأغطيتها مفتوحة ولو لثانية."
      },
      {
        "code": "ISO-10-2",
        "type": "ADMINISTRATIVE",
        "title": "Count people and tools before restart",
        "title_ar": "عُدّ الأفراد والأدوات قبل التشغيل",
        "description": "Call each name, look inside, sound the horn and wait.",
        "description_ar": "نادِ كل اسم، وانظر داخل الآلة، وأطلق البوق وانتظر."
      },
      {
        "code": "ISO-10-3",
        "type": "ADMINISTRATIVE",
        "title": "Lock again after every test run",
        "title_ar": "أعد العزل بعد كل تشغيل تجريبي",
        "description": "Clear everybody, run it, stop it, and begin the isolation from the first step.",
        "description_ar": "أبعد الجميع وجرّب وأوقف، ثم ابدأ العزل من أول خطوة."
      }
    ]
  }
]$$);

select private.add_hazards('HAND_POWER_TOOLS', $$[
  {
    "code": "TLS-01",
    "severity": 5,
    "title": "Grinder disc bursts",
    "title_ar": "انفجار قرص الصاروخ",
    "description": "Pieces leave at 80 m/s, toward the throat of whoever took the guard off.",
    "description_ar": "القطع تنطلق بسرعة 80 م/ث نحو رقبة من نزع الواقي.",
    "controls": [
      {
        "code": "TLS-01-1",
        "type": "ENGINEERING",
        "title": "Grinder guard on, between disc and face",
        "title_ar": "واقي الصاروخ مركب بين القرص ووجهك",
        "description": "A disc that fits only without the guard is the wrong disc. The side handle stays on too.",
        "description_ar": "القرص الذي لا يركب إلا دون الواقي قرص خاطئ. والمقبض الجانبي يبقى مركبًا."
      },
      {
        "code": "TLS-01-2",
        "type": "ADMINISTRATIVE",
        "title": "Disc rated for the speed of the grinder",
        "title_ar": "قرص سرعته لا تقل عن سرعة الصاروخ",
        "description": "Read both labels. Throw away discs that are wet, chipped or past the date on the ring.",
        "description_ar": "اقرأ الملصقين. وتخلص من القرص المبلول أو المكسور الحافة أو المنتهي التاريخ."
      },
      {
        "code": "TLS-01-3",
        "type": "ADMINISTRATIVE",
        "title": "Run a new disc free for 30 seconds",
        "title_ar": "شغّل القرص الجديد حرًا 30 ثانية",
        "description": "Point it away from everyone. Cutting discs cut, they never grind on the side.",
        "description_ar": "وجّهه بعيدًا عن الجميع. قرص القطع للقطع فقط ولا يُجلخ بجانبه."
      },
      {
        "code": "TLS-01-4",
        "type": "PPE",
        "title": "Face shield over the goggles",
        "title_ar": "واقي وجه فوق النظارة",
        "description": "Glasses alone leave mouth and throat open.",
        "description_ar": "النظارة وحدها تترك الفم والرقبة مكشوفين."
      }
    ]
  },
  {
    "code": "TLS-02",
    "severity": 5,
    "title": "Kickback throws the tool at the user",
    "title_ar": "ارتداد العدة على مستخدمها",
    "description": "A pinched blade sends the saw or grinder into the thigh or the face before a finger leaves the switch.",
    "description_ar": "القرص المحشور يدفع المنشار أو الصاروخ إلى الفخذ أو الوجه قبل أن يرتفع الإصبع عن الزر.",
    "controls": [
      {
        "code": "TLS-02-1",
        "type": "ENGINEERING",
        "title": "Clamp the work so that the cut opens",
        "title_ar": "ثبت القطعة لينفتح القطع",
        "description": "Clamp it and let the end hang free. Never stand on it.",
        "description_ar": "ثبتها بالقمطة واترك طرفها حرًا، ولا تثبتها بقدمك أبدًا."
      },
      {
        "code": "TLS-02-2",
        "type": "ENGINEERING",
        "title": "Switch that stops the tool when released",
        "title_ar": "زر يوقف العدة عند تركه",
        "description": "Tools with a taped or locked switch go out of use.",
        "description_ar": "العدة التي زرها مربوط أو معلّق تخرج من الخدمة."
      },
      {
        "code": "TLS-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Stand beside the line of the blade",
        "title_ar": "قف بجانب خط القرص",
        "description": "Both hands on the handles, never above the shoulder and never on a ladder.",
        "description_ar": "اليدان على المقبضين، وليس فوق مستوى الكتف ولا على سلم."
      }
    ]
  },
  {
    "code": "TLS-03",
    "severity": 4,
    "title": "Bench grinder pulls the hand in",
    "title_ar": "سحب اليد في الجلخ الثابت",
    "description": "The piece wedges between rest and wheel, breaks the wheel and takes the fingers along.",
    "description_ar": "تنحشر القطعة بين المسند والحجر فتكسره وتسحب الأصابع معها.",
    "controls": [
      {
        "code": "TLS-03-1",
        "type": "ENGINEERING",
        "title": "Work rest within 3 mm of the grinding wheel",
        "title_ar": "مسند الشغلة على 3 مم من حجر الجلخ",
        "description": "Set it with the wheel stopped, and again as the wheel wears.",
        "description_ar": "اضبطه والحجر متوقف، وأعد الضبط كلما تآكل."
      },
      {
        "code": "TLS-03-2",
        "type": "ENGINEERING",
        "title": "At most 90 degrees of the wheel uncovered",
        "title_ar": "المكشوف من الحجر 90 درجة على الأكثر",
        "description": "Only work that must touch the wheel below its axle allows 125 degrees.",
        "description_ar": "لا يُسمح بـ125 درجة إلا لعمل يلزم أن يلامس الحجر أسفل محوره."
      },
      {
        "code": "TLS-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Tap a new grinding wheel before fitting it",
        "title_ar": "انقر حجر الجلخ الجديد قبل تركيبه",
        "description": "Hang it on a finger and tap it. A dull sound is a crack. Stand aside for its first minute.",
        "description_ar": "علّقه على إصبعك وانقره، فالصوت المكتوم شرخ. وقف جانبًا في أول دقيقة."
      }
    ]
  },
  {
    "code": "TLS-04",
    "severity": 4,
    "title": "Sleeve, glove or hair caught",
    "title_ar": "التفاف الكم أو القفاز أو الشعر",
    "description": "A drill winds in a glove and the finger with it in half a turn.",
    "description_ar": "الشنيور يلف القفاز والإصبع معه في نصف دورة.",
    "controls": [
      {
        "code": "TLS-04-1",
        "type": "ENGINEERING",
        "title": "Fixed guards on belts and shafts",
        "title_ar": "واقٍ ثابت على السيور والأعمدة",
        "description": "On mixers, compressors and threading machines, held by screws that need a tool.",
        "description_ar": "على الخلاطات والضواغط ومكن القلاوظ، ومثبت بمسامير لا تُفك إلا بعدة."
      },
      {
        "code": "TLS-04-2",
        "type": "ADMINISTRATIVE",
        "title": "No gloves at pillar drills and lathes",
        "title_ar": "لا قفاز على المثقاب الثابت والمخرطة",
        "description": "Sleeves buttoned, no scarf, no string, hair under the helmet.",
        "description_ar": "الأكمام مزررة، ولا شال ولا خيط، والشعر تحت الخوذة."
      },
      {
        "code": "TLS-04-3",
        "type": "ADMINISTRATIVE",
        "title": "Clear chips only when the machine has stopped",
        "title_ar": "أزل الرايش بعد توقف الآلة فقط",
        "description": "With a hook or brush, never by hand, and not while it runs down.",
        "description_ar": "بخطاف أو فرشاة، وليس باليد ولا أثناء دورانه الأخير."
      }
    ]
  },
  {
    "code": "TLS-05",
    "severity": 5,
    "title": "Shock from a power tool",
    "title_ar": "صعق من عدة كهربائية",
    "description": "A crushed cord or a wet handle carries the mains to the hand that cannot let go.",
    "description_ar": "سلك مهروس أو مقبض مبلول ينقل التيار إلى يد لا تستطيع الإفلات.",
    "controls": [
      {
        "code": "TLS-05-1",
        "type": "SUBSTITUTION",
        "title": "Battery tools in rain and inside tanks",
        "title_ar": "أدوات بالبطارية في المطر والخزانات",
        "description": "No cable, no mains voltage in a wet hand.",
        "description_ar": "لا سلك، فلا جهد شبكة في يد مبتلة."
      },
      {
        "code": "TLS-05-2",
        "type": "ENGINEERING",
        "title": "Electric tools double insulated or earthed",
        "title_ar": "أدوات كهربائية مزدوجة العزل أو مؤرضة",
        "description": "Look for the square in a square, or for the third pin. A cut-off pin sends the tool back.",
        "description_ar": "ابحث عن علامة المربع داخل المربع أو الطرف الثالث في الفيشة. إن كان مقطوعًا فأعد العدة."
      },
      {
        "code": "TLS-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Check cord, plug and housing before use",
        "title_ar": "افحص السلك والفيشة والجسم قبل الاستعمال",
        "description": "Hang a red tag on the damaged one and cut off its plug.",
        "description_ar": "علّق بطاقة حمراء على التالفة واقطع فيشتها."
      }
    ]
  },
  {
    "code": "TLS-06",
    "severity": 5,
    "title": "Nail gun fires into a hand or a colleague",
    "title_ar": "مسمار في يد العامل أو زميله",
    "description": "Bumped with the finger on the trigger, it shoots again. Thin plywood does not stop the nail.",
    "description_ar": "إذا اصطدم والإصبع على الزناد أطلق مرة ثانية، والخشب الرقيق لا يوقف المسمار.",
    "controls": [
      {
        "code": "TLS-06-1",
        "type": "ENGINEERING",
        "title": "Muzzle safety on the nail gun",
        "title_ar": "أمان على فوهة مسدس المسامير",
        "description": "Required above 100 psi: it fires only when pressed on the work. Choose one nail for each pull of the trigger.",
        "description_ar": "يلزم فوق 100 رطل/بوصة مربعة، فلا يطلق إلا مضغوطًا على الشغلة. واختر مسمارًا واحدًا لكل ضغطة زناد."
      },
      {
        "code": "TLS-06-2",
        "type": "ADMINISTRATIVE",
        "title": "Air off before clearing a jammed nail",
        "title_ar": "افصل الهواء قبل إخراج مسمار محشور",
        "description": "Shut it off as well to walk, to climb and to hand the gun over.",
        "description_ar": "افصله أيضًا عند المشي أو الصعود أو تسليم المسدس لغيرك."
      },
      {
        "code": "TLS-06-3",
        "type": "ADMINISTRATIVE",
        "title": "Free hand a forearm away from the nail",
        "title_ar": "اليد الأخرى على بُعد ذراع من المسمار",
        "description": "Nobody stands behind the board. A nail in the body stays in until the doctor takes it out.",
        "description_ar": "لا يقف أحد خلف اللوح. والمسمار الذي دخل الجسم لا يُخرجه إلا الطبيب."
      }
    ]
  },
  {
    "code": "TLS-07",
    "severity": 5,
    "title": "Powder-actuated tool shoots through",
    "title_ar": "نفاذ طلقة مسدس التثبيت بالخراطيش",
    "description": "The pin goes through block or plaster and hits somebody in the next room.",
    "description_ar": "يخترق المسمار الطوب أو الجبس ويصيب شخصًا في الغرفة المجاورة.",
    "controls": [
      {
        "code": "TLS-07-1",
        "type": "SUBSTITUTION",
        "title": "Drill and plug soft walls instead",
        "title_ar": "اثقب الجدران الضعيفة وثبّت بالفيشر",
        "description": "Use the powder tool only on solid concrete and steel, away from edges.",
        "description_ar": "مسدس الخراطيش للخرسانة المصمتة والحديد فقط، وبعيدًا عن الحواف."
      },
      {
        "code": "TLS-07-2",
        "type": "ADMINISTRATIVE",
        "title": "User trained on this very powder tool",
        "title_ar": "مستخدم مدرب على مسدس الخراطيش نفسه",
        "description": "The card names the model. Tool and charges are locked away separately.",
        "description_ar": "بطاقته تذكر الطراز. والمسدس والخراطيش يُحفظان مقفولين كل على حدة."
      },
      {
        "code": "TLS-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Cartridge misfire: hold for 30 seconds",
        "title_ar": "خرطوشة لم تنطلق: اضغط 30 ثانية",
        "description": "Keep it pressed to the work, then unload as its manual says and drop the charge in water.",
        "description_ar": "أبقه مضغوطًا على الشغلة، ثم فرغه حسب الدليل وضع الخرطوشة في الماء."
      },
      {
        "code": "TLS-07-4",
        "type": "ADMINISTRATIVE",
        "title": "Clear the far side of the wall",
        "title_ar": "أخلِ الجهة الأخرى من الحائط",
        "description": "One person stands at the door there while the tool is in use.",
        "description_ar": "يقف شخص عند بابها ما دام المسدس مستعملًا."
      }
    ]
  },
  {
    "code": "TLS-08",
    "severity": 5,
    "title": "Compressed air in the body",
    "title_ar": "دخول الهواء المضغوط إلى الجسم",
    "description": "A jet on skin or clothes blows air into the blood or tears the gut. Played as a joke it has killed apprentices.",
    "description_ar": "نفخة على الجلد أو الملابس تُدخل الهواء إلى الدم أو تمزق الأمعاء. قتلت متدربين على سبيل المزاح.",
    "controls": [
      {
        "code": "TLS-08-1",
        "type": "SUBSTITUTION",
        "title": "Vacuum or brush instead of compressed air",
        "title_ar": "مكنسة شفط أو فرشاة بدل الهواء المضغوط",
        "description": "People and clothes are never blown clean.",
        "description_ar": "لا يُنظف أحد ولا ملابسه بالهواء أبدًا."
      },
      {
        "code": "TLS-08-2",
        "type": "ENGINEERING",
        "title": "Cleaning air below 30 psi",
        "title_ar": "هواء التنظيف أقل من 30 رطلًا/بوصة مربعة",
        "description": "Through a nozzle with a side vent and a chip screen.",
        "description_ar": "من فوهة لها تنفيس جانبي وواقٍ من الرايش."
      },
      {
        "code": "TLS-08-3",
        "type": "ADMINISTRATIVE",
        "title": "Others out of the air jet",
        "title_ar": "الآخرون بعيدون عن نفث الهواء",
        "description": "Goggles on, and blow downward, away from doors and walkways.",
        "description_ar": "البس النظارة وانفخ إلى أسفل، بعيدًا عن الأبواب والممرات."
      }
    ]
  },
  {
    "code": "TLS-09",
    "severity": 4,
    "title": "Air hose breaks loose",
    "title_ar": "انفلات خرطوم الهواء",
    "description": "The metal end whips at head height until somebody reaches the valve.",
    "description_ar": "الطرف المعدني يضرب بارتفاع الرأس حتى يصل أحدهم إلى المحبس.",
    "controls": [
      {
        "code": "TLS-09-1",
        "type": "ENGINEERING",
        "title": "Whip cable on every air hose joint",
        "title_ar": "سلك أمان على كل وصلة خرطوم هواء",
        "description": "Put a clip or pin in each coupling, never bent wire.",
        "description_ar": "ضع تيلة أو مشبكًا في كل وصلة، وليس سلك رباط."
      },
      {
        "code": "TLS-09-2",
        "type": "ENGINEERING",
        "title": "Shut-off valve for hoses above 12.7 mm",
        "title_ar": "صمام قطع للخراطيم فوق 12.7 مم",
        "description": "Fitted at the compressor, it closes when the hose tears. The size is the inside diameter.",
        "description_ar": "يُركب عند الضاغط ويغلق إذا انقطع الخرطوم. والمقاس هو القطر الداخلي."
      },
      {
        "code": "TLS-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Close and vent the hose, then uncouple",
        "title_ar": "أغلق الخرطوم ونفّسه ثم افصله",
        "description": "Run the tool until it stops. Kinking the hose does not close it.",
        "description_ar": "شغّل العدة حتى تتوقف. ثني الخرطوم لا يغلقه."
      }
    ]
  },
  {
    "code": "TLS-10",
    "severity": 4,
    "title": "Paint injected by a spray gun",
    "title_ar": "حقن الدهان بمسدس الرش",
    "description": "At 1,000 psi and more the jet goes through the skin. It looks like a pinprick and ends in amputation.",
    "description_ar": "من 1000 رطل/بوصة مربعة فأكثر يخترق الدهان الجلد. يبدو كوخزة إبرة وينتهي بالبتر.",
    "controls": [
      {
        "code": "TLS-10-1",
        "type": "ENGINEERING",
        "title": "Spray gun with tip guard and trigger lock",
        "title_ar": "مسدس رش بواقي فوهة وقفل زناد",
        "description": "Both work and stay on, also while the tip is cleaned.",
        "description_ar": "يعملان ويبقيان مركبين، حتى أثناء تنظيف الفوهة."
      },
      {
        "code": "TLS-10-2",
        "type": "ADMINISTRATIVE",
        "title": "Release spray pressure at each stop",
        "title_ar": "فرّغ ضغط الرش عند كل توقف",
        "description": "Pump off, gun into the bucket, valve open. Only then touch the tip.",
        "description_ar": "أطفئ المضخة، وفرّغ المسدس في الجردل، وافتح المحبس، ثم المس الفوهة."
      },
      {
        "code": "TLS-10-3",
        "type": "ADMINISTRATIVE",
        "title": "Paint pinprick: hospital within the hour",
        "title_ar": "وخزة دهان: المستشفى خلال ساعة",
        "description": "Take the paint's data sheet along and say that it is an injection, not a cut.",
        "description_ar": "خذ معك صحيفة بيانات الدهان، وقل إنه حقن وليس جرحًا."
      }
    ]
  }
]$$);
