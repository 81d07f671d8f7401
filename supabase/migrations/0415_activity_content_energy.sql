-- Electricity, machines and tools.

select private.add_hazards('ELECTRICAL', $$[
  {
    "code": "ELE-01",
    "title": "Touching a live conductor",
    "title_ar": "لمس موصل مكهرب",
    "description": "230 V through wet hands stops a heart. Most victims thought that the circuit was off.",
    "description_ar": "230 فولت عبر يد مبتلة توقف القلب، ومعظم الضحايا ظنوا أن الدائرة مفصولة.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "Switch off, lock, prove dead",
        "title_ar": "افصل واقفل وتأكد من غياب الجهد",
        "description": "Test every conductor at the place of work, also against earth, with a tester that was tried before and after.",
        "description_ar": "اختبر كل موصل في مكان العمل، ومع الأرضي أيضًا، بجهاز جُرّب قبل الاختبار وبعده."
      },
      {
        "type": "ENGINEERING",
        "title": "Cover live parts beside the work",
        "title_ar": "غطِّ الأجزاء المكهربة المجاورة",
        "description": "Insulating shutters or mats over busbars that have to stay on, and panel doors locked.",
        "description_ar": "حواجز أو فرشات عازلة فوق القضبان التي تبقى موصولة، وأبواب اللوحات مقفولة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Live work only for testing, by permit",
        "title_ar": "العمل على المكهرب للقياس فقط وبتصريح",
        "description": "Two qualified people, one of them beside the switch. Repairs wait for the shutdown.",
        "description_ar": "شخصان مؤهلان أحدهما بجوار المفتاح، والإصلاح ينتظر فصل التيار."
      },
      {
        "type": "PPE",
        "title": "Rated gloves, tested this half year",
        "title_ar": "قفاز عازل مختبر خلال ستة أشهر",
        "description": "Blow them up and look for pinholes before each use. No rings, watches or metal frames.",
        "description_ar": "انفخه وابحث عن الثقوب قبل كل استعمال. ولا خواتم ولا ساعات ولا نظارات معدنية."
      }
    ]
  },
  {
    "code": "ELE-02",
    "title": "Arc flash at a panel",
    "title_ar": "وميض قوس كهربائي في اللوحة",
    "description": "A dropped screwdriver across busbars makes a fireball hotter than a furnace and lights ordinary clothes.",
    "description_ar": "مفك يسقط بين القضبان يصنع كرة نار أسخن من الفرن، ويشعل الملابس العادية.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "Rack and switch from a distance",
        "title_ar": "شغّل القواطع عن بُعد",
        "description": "Use the remote control or the motor drive, with the door closed and nobody in the room.",
        "description_ar": "استعمل التحكم عن بُعد أو المحرك، والباب مغلق والغرفة خالية."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Read the energy label before opening",
        "title_ar": "اقرأ ملصق طاقة القوس قبل الفتح",
        "description": "No label, no opening under voltage. Others stay outside the distance that it names.",
        "description_ar": "لا ملصق، لا فتح تحت الجهد. ويبقى الآخرون خارج المسافة المكتوبة عليه."
      },
      {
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
    "title": "Shock from a site socket or extension",
    "title_ar": "صعق من مقبس مؤقت أو وصلة",
    "description": "Site cables lie in water, under wheels and in doors. A tool with a broken earth feels normal until somebody stands on wet ground.",
    "description_ar": "كابلات الموقع في الماء وتحت العجلات وفي الأبواب. والعدة ذات الأرضي المقطوع تبدو سليمة حتى تقف على أرض مبتلة.",
    "controls": [
      {
        "type": "SUBSTITUTION",
        "title": "Battery tools where it is wet",
        "title_ar": "عدد بالبطارية في الأماكن المبتلة",
        "description": "Or a supply of 110 V or less through an isolating transformer.",
        "description_ar": "أو مصدر 110 فولت أو أقل عبر محول عازل."
      },
      {
        "type": "ENGINEERING",
        "title": "Earth-leakage breaker on each outlet",
        "title_ar": "قاطع تسريب أرضي على كل مقبس",
        "description": "It covers every temporary socket, or each cable and tool is on the documented earth-testing programme.",
        "description_ar": "يحمي كل مقبس مؤقت، أو تكون كل وصلة وعدة ضمن برنامج موثق لفحص التأريض."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Press the test button each morning",
        "title_ar": "اضغط زر الاختبار كل صباح",
        "description": "If it does not trip, the board stays off until the electrician has changed it.",
        "description_ar": "إذا لم يفصل تبقى اللوحة مفصولة حتى يغيره الكهربائي."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Hang cables up, cut bad plugs off",
        "title_ar": "علّق الكابلات واقطع الفيش التالفة",
        "description": "No taped joints and no bare wires pushed into sockets. Run cables 2.5 m up or under a ramp.",
        "description_ar": "لا وصلات بشريط لاصق ولا أسلاك عارية في المقابس. مد الكابلات على ارتفاع 2.5 م أو تحت مطب واقٍ."
      }
    ]
  },
  {
    "code": "ELE-04",
    "title": "Power returns from another source",
    "title_ar": "عودة التيار من مصدر آخر",
    "description": "Generators, UPS and solar panels feed back into a board that is switched off at the mains.",
    "description_ar": "المولدات ووحدات عدم انقطاع التيار والألواح الشمسية تغذي لوحة مفصولة من المصدر الرئيسي.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Changeover that cannot join both",
        "title_ar": "مفتاح تحويل لا يجمع المصدرين",
        "description": "A site generator is never plugged into a building socket.",
        "description_ar": "لا يوصل مولد الموقع أبدًا في مقبس داخل المبنى."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Find every feed on the drawing",
        "title_ar": "حدد كل مصدر على الرسم",
        "description": "Mark standby, solar and control voltages, walk to each switch and lock them all.",
        "description_ar": "علّم الاحتياطي والشمسي وجهد التحكم، واذهب إلى كل مفتاح واقفلها كلها."
      },
      {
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
    "title": "Charge left in cables and capacitors",
    "title_ar": "شحنة باقية في الكابلات والمكثفات",
    "description": "A long cable or a capacitor bank kills minutes after it was switched off.",
    "description_ar": "الكابل الطويل أو بنك المكثفات يقتل بعد فصله بدقائق.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Discharge and earth with a stick",
        "title_ar": "فرّغ الشحنة وأرّض بالعصا العازلة",
        "description": "Touch each phase to earth, then leave the earths on while people work.",
        "description_ar": "وصّل كل طور بالأرض، ثم اترك التأريض مركبًا طوال العمل."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Wait the time on the cover",
        "title_ar": "انتظر المدة المكتوبة على الغطاء",
        "description": "Drives and UPS name it, often 5 to 15 minutes. Then measure the DC terminals.",
        "description_ar": "مغيرات السرعة ووحدات التغذية تذكرها، وغالبًا من 5 إلى 15 دقيقة. ثم قِس أطراف التيار المستمر."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Keep people off the far end",
        "title_ar": "أبعد الناس عن الطرف الآخر",
        "description": "During insulation tests somebody guards it, and the cable is discharged for longer than it was tested.",
        "description_ar": "أثناء اختبار العزل يقف عليه حارس، ويُفرَّغ الكابل مدة أطول من مدة الاختبار."
      }
    ]
  },
  {
    "code": "ELE-06",
    "title": "Drilling into a hidden cable",
    "title_ar": "ثقب كابل مخفي في الحائط",
    "description": "The drill finds what the drawing lost, above sockets and below switches most of all.",
    "description_ar": "الشنيور يجد ما ضاع من الرسم، وخاصة فوق المقابس وتحت المفاتيح.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "Switch off what runs in that wall",
        "title_ar": "افصل ما يمر في هذا الحائط",
        "description": "Take the whole floor if nobody knows which circuit it is.",
        "description_ar": "وإن لم يعرف أحد أي دائرة هي فافصل الدور كله."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Scan and mark before the first hole",
        "title_ar": "اكشف وعلّم قبل أول ثقب",
        "description": "Draw the found lines on the wall and stay 0.15 m away.",
        "description_ar": "ارسم المسارات على الحائط وابتعد عنها 0.15 م."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Stop at the first spark or click",
        "title_ar": "توقف عند أول شرارة أو فصل",
        "description": "Leave the drill in the hole, switch off at the board, call the electrician. Do not reset and go on.",
        "description_ar": "اترك الشنيور في مكانه وافصل من اللوحة واطلب الكهربائي. لا تعِد التوصيل وتكمل."
      }
    ]
  },
  {
    "code": "ELE-07",
    "title": "Broken earth or neutral",
    "title_ar": "انقطاع الأرضي أو التعادل",
    "description": "Every metal housing on the board becomes live at once, and no fuse blows.",
    "description_ar": "كل جسم معدني على اللوحة يصبح مكهربًا دفعة واحدة، دون أن يفصل أي فيوز.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Earth rod and bonded frames",
        "title_ar": "قضيب تأريض وأجسام مربوطة به",
        "description": "Generator, boards, cabins and steel scaffolds are bonded, and measured before first use.",
        "description_ar": "المولد واللوحات والكرفانات والسقالات المعدنية مربوطة ومقيسة قبل أول استعمال."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Neutral off last, on first",
        "title_ar": "التعادل آخر ما يُفك وأول ما يُربط",
        "description": "Check its tightness on three-phase boards. A loose one burns lamps and motors first.",
        "description_ar": "راجع إحكامه في اللوحات ثلاثية الأطوار، فالمرتخي يحرق اللمبات والمحركات أولًا."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Tingling means power off",
        "title_ar": "التنميل يعني افصل الكهرباء",
        "description": "A light shock from a tap, door or mixer is the warning. Switch off, mark it and find the fault.",
        "description_ar": "صدمة خفيفة من حنفية أو باب أو خلاطة هي الإنذار. افصل وعلّم المعدة وابحث عن العطل."
      }
    ]
  },
  {
    "code": "ELE-08",
    "title": "Second victim after a shock",
    "title_ar": "ضحية ثانية بعد الصعق",
    "description": "The friend who pulls him by the hand is caught as well. The heart has about five minutes.",
    "description_ar": "الزميل الذي يسحبه بيده يُصعق معه، والقلب أمامه نحو خمس دقائق.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Red emergency switch, known to all",
        "title_ar": "مفتاح طوارئ أحمر يعرفه الجميع",
        "description": "Show it on the first day and keep the way to it clear.",
        "description_ar": "عرّف به كل عامل في يومه الأول، واترك الطريق إليه خاليًا."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Switch off before you touch him",
        "title_ar": "افصل التيار قبل أن تلمسه",
        "description": "No switch in reach: push him free with dry wood or plastic. High voltage: stay away until the owner has cut it.",
        "description_ar": "لا مفتاح قريب: ادفعه بخشب أو بلاستيك جاف. جهد عالٍ: ابتعد حتى يفصله المالك."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Press the chest at once, fetch the AED",
        "title_ar": "اضغط على الصدر فورًا وأحضر جهاز الصدمات",
        "description": "Two trained people on each shift, and the defibrillator within three minutes of the boards.",
        "description_ar": "مدربان اثنان في كل وردية، وجهاز الصدمات على بُعد ثلاث دقائق من اللوحات."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Hospital even if he feels fine",
        "title_ar": "المستشفى حتى لو شعر أنه بخير",
        "description": "The heart can fail hours later, and the burn is inside.",
        "description_ar": "قد يضطرب القلب بعد ساعات، والحرق من الداخل."
      }
    ]
  }
]$$);

select private.add_hazards('ISOLATION', $$[
  {
    "code": "ISO-01",
    "title": "Machine starts with someone inside",
    "title_ar": "تشغيل الآلة وفي داخلها شخص",
    "description": "A colleague in the control room sees a stopped conveyor and presses start.",
    "description_ar": "زميل في غرفة التحكم يرى السير متوقفًا فيضغط زر التشغيل.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Your own lock on each switch",
        "title_ar": "قفلك الشخصي على كل مفتاح فصل",
        "description": "One person, one lock, one key in the pocket. The stop button and the control system are no isolation.",
        "description_ar": "لكل شخص قفل ومفتاح في جيبه. زر الإيقاف ونظام التحكم ليسا عزلًا."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Press start before you reach in",
        "title_ar": "اضغط زر التشغيل قبل مد يدك",
        "description": "Everybody stands clear. If it stays still, put the button back to stop.",
        "description_ar": "والجميع بعيدون. إذا لم تتحرك فأعد المفتاح إلى وضع الإيقاف."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Tag with name, phone and date",
        "title_ar": "بطاقة بالاسم والهاتف والتاريخ",
        "description": "A tag explains the lock. It never replaces it.",
        "description_ar": "البطاقة تشرح القفل ولا تحل محله أبدًا."
      }
    ]
  },
  {
    "code": "ISO-02",
    "title": "One energy source missed",
    "title_ar": "نسيان أحد مصادر الطاقة",
    "description": "Power is locked, but air, steam, a spring or the next conveyor still moves the machine.",
    "description_ar": "الكهرباء مقفولة، لكن الهواء أو البخار أو زنبركًا أو السير التالي ما زال يحرك الآلة.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "A lockable point for each source",
        "title_ar": "نقطة قابلة للقفل لكل مصدر",
        "description": "Where a valve has no place for a lock, chain it or fit a cover, and have it changed at the next shutdown.",
        "description_ar": "إن لم يكن للمحبس مكان للقفل فقيّده بسلسلة أو غطاء، واستبدله في أول توقف."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Walk the list with the operator",
        "title_ar": "راجع القائمة على الطبيعة مع المشغل",
        "description": "Count them all: electric, hydraulic, air, gravity, spring, heat, chemical. The number matches this task.",
        "description_ar": "عُدّها كلها: كهرباء وهيدروليك وهواء وجاذبية وزنبرك وحرارة وكيماويات. العدد يطابق هذه المهمة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "One sheet for each machine",
        "title_ar": "ورقة عزل لكل آلة",
        "description": "With a photo of every isolation point, corrected on the spot when something is different.",
        "description_ar": "فيها صورة لكل نقطة عزل، وتُصحح فورًا إذا اختلف شيء."
      }
    ]
  },
  {
    "code": "ISO-03",
    "title": "Raised part drops",
    "title_ar": "هبوط جزء مرفوع",
    "description": "A press ram, lift table or conveyor weight comes down when the pressure leaks off.",
    "description_ar": "رأس المكبس أو طاولة الرفع أو ثقل السير يهبط مع تسرب الضغط.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "Lower it before you lock",
        "title_ar": "أنزله قبل أن تقفل",
        "description": "Bring everything to its lowest position first. What lies on the floor cannot fall.",
        "description_ar": "أنزل كل شيء إلى أدنى وضع أولًا، فما يستقر على الأرض لا يسقط."
      },
      {
        "type": "ENGINEERING",
        "title": "Steel pins and blocks",
        "title_ar": "بنوز ودعامات حديد",
        "description": "If it must stay up, use the maker's prop, seated and painted, and let the weight down onto it.",
        "description_ar": "إن لزم بقاؤه مرفوعًا فاستعمل دعامة الشركة في مكانها، وحمّل الوزن عليها."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "No hand below on hydraulics alone",
        "title_ar": "لا يد تحت حمل يمسكه الهيدروليك وحده",
        "description": "Holding valves leak. The supervisor checks the prop before anyone reaches in.",
        "description_ar": "صمامات التثبيت تسرّب. يراجع المشرف الدعامة قبل أن يمد أحد يده."
      }
    ]
  },
  {
    "code": "ISO-04",
    "title": "Trapped pressure bursts out",
    "title_ar": "انطلاق ضغط محبوس",
    "description": "Oil at 200 bar goes through a glove and into the hand, and an air cylinder strikes when its hose is cut.",
    "description_ar": "زيت بضغط 200 بار يخترق القفاز واليد، وأسطوانة الهواء تضرب عند فك خرطومها.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Bleed to zero and leave it open",
        "title_ar": "صرّف الضغط واترك المحبس مفتوحًا",
        "description": "Vent, accumulator and both sides of each cylinder, with the drain locked open.",
        "description_ar": "التنفيس والمجمّع وجانبي كل أسطوانة، ومحبس التصريف مقفول وهو مفتوح."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Read a gauge at the work",
        "title_ar": "اقرأ عدادًا عند مكان العمل",
        "description": "One near the pump says nothing about a blocked line. Loosen the joint on the side away from you.",
        "description_ar": "العداد قرب المضخة لا يكشف خطًا مسدودًا. فك الوصلة من الجهة البعيدة عنك."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Oil under the skin: surgery now",
        "title_ar": "زيت تحت الجلد: جراحة فورًا",
        "description": "A tiny hole without pain still costs the hand. Go to hospital and say high-pressure injection.",
        "description_ar": "ثقب صغير بلا ألم قد يُفقدك اليد. اذهب إلى المستشفى وقل إنه حقن بضغط عالٍ."
      }
    ]
  },
  {
    "code": "ISO-05",
    "title": "Steam, acid or gas through a closed valve",
    "title_ar": "مرور بخار أو حمض أو غاز من محبس مغلق",
    "description": "Old valves pass. The flange opens, and the pipe is full.",
    "description_ar": "المحابس القديمة تمرر. تفتح الفلنشة فتجد الماسورة ممتلئة.",
    "controls": [
      {
        "type": "ELIMINATION",
        "title": "Take out a spool piece",
        "title_ar": "فك وصلة من الخط",
        "description": "An air gap is the only valve that never leaks. Blank the open end on the live side.",
        "description_ar": "الفراغ هو المحبس الوحيد الذي لا يسرّب. وسد الطرف المتصل بالمصدر."
      },
      {
        "type": "ENGINEERING",
        "title": "Spade, or two valves with an open drain",
        "title_ar": "صفيحة سد أو محبسان بينهما تصريف مفتوح",
        "description": "Spade rated for the pressure, numbered and listed. One closed valve is not enough for entry or hot work.",
        "description_ar": "الصفيحة تتحمل الضغط ومرقمة ومسجلة. ولا يكفي محبس واحد للدخول أو للأعمال الساخنة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Drain, flush and cool first",
        "title_ar": "صرّف واغسل وبرّد أولًا",
        "description": "Open the lowest drain and poke it free, since a blocked one looks empty.",
        "description_ar": "افتح أدنى نقطة تصريف وسلّكها، فالمسدودة تبدو فارغة."
      },
      {
        "type": "PPE",
        "title": "Face shield and suit for the first joint",
        "title_ar": "واقي وجه وبدلة عند أول وصلة",
        "description": "Rated for what was in the line, until it has been seen empty.",
        "description_ar": "مناسبان لما كان في الخط، حتى يُرى فارغًا."
      }
    ]
  },
  {
    "code": "ISO-06",
    "title": "One crew starts while another works",
    "title_ar": "طاقم يشغّل وآخر ما زال يعمل",
    "description": "The electricians finish, take off their lock and start up, with the fitters still in the gearbox.",
    "description_ar": "ينتهي الكهربائيون ويرفعون قفلهم ويشغلون، والميكانيكيون ما زالوا داخل الآلة.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Lock box with a lock of each person",
        "title_ar": "صندوق أقفال عليه قفل كل فرد",
        "description": "Keys of all isolation points go into it. The last lock off opens it, and nothing earlier.",
        "description_ar": "فيه مفاتيح كل نقاط العزل، ولا يُفتح إلا برفع آخر قفل."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "One coordinator for all crews",
        "title_ar": "منسق واحد لكل الأطقم",
        "description": "He keeps the list of people, and each crew leader reports to him and not to another.",
        "description_ar": "معه قائمة الأفراد، ويبلغه رئيس كل طاقم وليس أي شخص آخر."
      },
      {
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
    "title": "Machine unlocked at shift change",
    "title_ar": "فك العزل عند تبديل الوردية",
    "description": "For ten minutes nobody's lock is on, and somebody clears the alarm and starts.",
    "description_ar": "لعشر دقائق لا يوجد قفل لأحد، فيمسح شخص الإنذار ويشغّل.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "New lock on before the old one is off",
        "title_ar": "القفل الجديد قبل رفع القديم",
        "description": "Both shifts meet at the isolation point.",
        "description_ar": "تلتقي الورديتان عند نقطة العزل."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Show what is open and half done",
        "title_ar": "سلّم ما هو مفتوح وما لم يكتمل",
        "description": "Walk the job together and test again that it does not start.",
        "description_ar": "مرّوا على العمل معًا، واختبروا مرة أخرى أنها لا تعمل."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Long jobs: shift leader's lock stays",
        "title_ar": "الأعمال الطويلة: قفل رئيس الوردية يبقى",
        "description": "It holds the isolation while personal locks come and go.",
        "description_ar": "يحفظ العزل بينما تتبدل الأقفال الشخصية."
      }
    ]
  },
  {
    "code": "ISO-08",
    "title": "Somebody cuts off a lock",
    "title_ar": "قص قفل شخص آخر",
    "description": "Production waits, the owner is at lunch, and he comes back through the other door.",
    "description_ar": "الإنتاج ينتظر وصاحب القفل في الراحة، ثم يعود من الباب الآخر.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Guard the bolt cutter",
        "title_ar": "احفظ مقص الأقفال تحت العهدة",
        "description": "It lies in the shift manager's office and goes out only with his signature.",
        "description_ar": "في مكتب مدير الوردية، ولا يخرج إلا بتوقيعه."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Only the owner takes it off",
        "title_ar": "صاحب القفل وحده يرفعه",
        "description": "If he has left the site: reach him by phone, search the machine, and tell him before he starts again.",
        "description_ar": "إن غادر الموقع: اتصل به، وفتش الآلة، وأخبره قبل أن يعود إلى العمل."
      },
      {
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
    "title": "Wrong machine isolated",
    "title_ar": "عزل الآلة الخطأ",
    "description": "Pump B is locked, the work is on pump A, and both look the same from behind.",
    "description_ar": "المضخة ب مقفولة والعمل على المضخة أ، وهما متشابهتان من الخلف.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Big labels on both ends",
        "title_ar": "لوحات كبيرة على الطرفين",
        "description": "The same number on machine, switch and valve, readable from where people stand.",
        "description_ar": "الرقم نفسه على الآلة والمفتاح والمحبس، ويُقرأ من مكان الوقوف."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Point at it together",
        "title_ar": "أشيروا إليها معًا",
        "description": "Operator and worker touch the machine, read the number aloud, then go to the switch.",
        "description_ar": "يلمس المشغل والعامل الآلة ويقرآن الرقم بصوت عالٍ، ثم يذهبان إلى المفتاح."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Prove it dead where you work",
        "title_ar": "اختبر حيث تعمل",
        "description": "Measure and try at the machine itself, not only at the board.",
        "description_ar": "قِس وجرّب عند الآلة نفسها وليس عند اللوحة فقط."
      }
    ]
  },
  {
    "code": "ISO-10",
    "title": "Restart after the work",
    "title_ar": "التشغيل بعد انتهاء العمل",
    "description": "A forgotten spanner flies, or a man is still behind the guard.",
    "description_ar": "مفتاح منسي يطير، أو عامل ما زال خلف الواقي.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Guards back before locks off",
        "title_ar": "أعد الواقيات قبل رفع الأقفال",
        "description": "The machine is not tried with open covers, not even for a second.",
        "description_ar": "لا تُجرَّب الآلة وأغطيتها مفتوحة ولو لثانية."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Count people and tools",
        "title_ar": "عُدّ الأفراد والعدد",
        "description": "Call each name, look inside, sound the horn and wait.",
        "description_ar": "نادِ كل اسم، وانظر داخل الآلة، وأطلق البوق وانتظر."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Test run in between: lock again",
        "title_ar": "تجربة أثناء العمل: اقفل من جديد",
        "description": "Clear everybody, run it, stop it, and begin the isolation from the first step.",
        "description_ar": "أبعد الجميع وجرّب وأوقف، ثم ابدأ العزل من أول خطوة."
      }
    ]
  }
]$$);

select private.add_hazards('HAND_POWER_TOOLS', $$[
  {
    "code": "TLS-01",
    "title": "Grinder disc bursts",
    "title_ar": "انفجار قرص الصاروخ",
    "description": "Pieces leave at 80 m/s, toward the throat of whoever took the guard off.",
    "description_ar": "القطع تنطلق بسرعة 80 م/ث نحو رقبة من نزع الواقي.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Guard on, between disc and face",
        "title_ar": "الواقي مركب بين القرص ووجهك",
        "description": "A disc that fits only without the guard is the wrong disc. The side handle stays on too.",
        "description_ar": "القرص الذي لا يركب إلا دون الواقي قرص خاطئ. والمقبض الجانبي يبقى مركبًا."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Disc speed at least that of the tool",
        "title_ar": "سرعة القرص لا تقل عن سرعة العدة",
        "description": "Read both labels. Throw away discs that are wet, chipped or past the date on the ring.",
        "description_ar": "اقرأ الملصقين. وتخلص من القرص المبلول أو المكسور الحافة أو المنتهي التاريخ."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Run it free for 30 seconds",
        "title_ar": "شغّله حرًا 30 ثانية",
        "description": "With the disc pointing away from everyone. Cutting discs cut, they never grind on the side.",
        "description_ar": "والقرص موجه بعيدًا عن الجميع. قرص القطع للقطع فقط ولا يُجلخ بجانبه."
      },
      {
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
    "title": "Kickback throws the tool at the user",
    "title_ar": "ارتداد العدة على مستخدمها",
    "description": "A pinched blade sends the saw or grinder into the thigh or the face before a finger leaves the switch.",
    "description_ar": "القرص المحشور يدفع المنشار أو الصاروخ إلى الفخذ أو الوجه قبل أن يرتفع الإصبع عن الزر.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Support so that the cut opens",
        "title_ar": "اسند القطعة لينفتح القطع",
        "description": "Clamp the work on both sides of the line and let the end hang free. Never hold it with the foot.",
        "description_ar": "ثبت القطعة على جانبي الخط واترك طرفها حرًا، ولا تثبتها بقدمك أبدًا."
      },
      {
        "type": "ENGINEERING",
        "title": "Switch that stops when released",
        "title_ar": "زر يوقف العدة عند تركه",
        "description": "Tools with a taped or locked switch go out of use.",
        "description_ar": "العدة التي زرها مربوط أو معلّق تخرج من الخدمة."
      },
      {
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
    "title": "Bench grinder pulls the hand in",
    "title_ar": "سحب اليد في الجلخ الثابت",
    "description": "The piece wedges between rest and wheel, breaks the wheel and takes the fingers along.",
    "description_ar": "تنحشر القطعة بين المسند والحجر فتكسره وتسحب الأصابع معها.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Work rest within 3 mm of the wheel",
        "title_ar": "مسند الشغلة على 3 مم من الحجر",
        "description": "Set it with the wheel stopped, and again as the wheel wears.",
        "description_ar": "اضبطه والحجر متوقف، وأعد الضبط كلما تآكل."
      },
      {
        "type": "ENGINEERING",
        "title": "At most 90 degrees of wheel open",
        "title_ar": "المكشوف من الحجر 90 درجة على الأكثر",
        "description": "Only work that must touch the wheel below its axle allows 125 degrees.",
        "description_ar": "لا يُسمح بـ125 درجة إلا لعمل يلزم أن يلامس الحجر أسفل محوره."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Ring-test a new wheel",
        "title_ar": "انقر الحجر الجديد قبل تركيبه",
        "description": "Hang it on a finger and tap it. A dull sound is a crack. Stand aside for its first minute.",
        "description_ar": "علّقه على إصبعك وانقره، فالصوت المكتوم شرخ. وقف جانبًا في أول دقيقة."
      }
    ]
  },
  {
    "code": "TLS-04",
    "title": "Sleeve, glove or hair caught",
    "title_ar": "التفاف الكم أو القفاز أو الشعر",
    "description": "A drill winds in a glove and the finger with it in half a turn.",
    "description_ar": "الشنيور يلف القفاز والإصبع معه في نصف دورة.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Fixed guard on belts and shafts",
        "title_ar": "واقٍ ثابت على السيور والأعمدة",
        "description": "On mixers, compressors and threading machines, held by screws that need a tool.",
        "description_ar": "على الخلاطات والضواغط ومكن القلاوظ، ومثبت بمسامير لا تُفك إلا بعدة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "No gloves at drills and lathes",
        "title_ar": "لا قفاز على المثقاب والمخرطة",
        "description": "Sleeves buttoned, no scarf, no string, hair under the helmet.",
        "description_ar": "الأكمام مزررة، ولا شال ولا خيط، والشعر تحت الخوذة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Brush the chips when it has stopped",
        "title_ar": "نظّف الرايش بعد التوقف",
        "description": "With a hook or brush, never by hand and never while it runs down.",
        "description_ar": "بخطاف أو فرشاة، وليس باليد ولا أثناء دورانه الأخير."
      }
    ]
  },
  {
    "code": "TLS-05",
    "title": "Shock from a power tool",
    "title_ar": "صعق من عدة كهربائية",
    "description": "A crushed cord or a wet handle carries the mains to the hand that cannot let go.",
    "description_ar": "سلك مهروس أو مقبض مبلول ينقل التيار إلى يد لا تستطيع الإفلات.",
    "controls": [
      {
        "type": "SUBSTITUTION",
        "title": "Cordless in rain and tanks",
        "title_ar": "عدة بالبطارية في المطر والخزانات",
        "description": "The battery of a drill cannot kill.",
        "description_ar": "بطارية الشنيور لا تقتل."
      },
      {
        "type": "ENGINEERING",
        "title": "Double insulated or earthed",
        "title_ar": "مزدوجة العزل أو مؤرضة",
        "description": "Look for the square in a square, or for the third pin. A cut-off pin sends the tool back.",
        "description_ar": "ابحث عن علامة المربع داخل المربع أو الطرف الثالث في الفيشة. إن كان مقطوعًا فأعد العدة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Cord, plug and housing before use",
        "title_ar": "السلك والفيشة والجسم قبل الاستعمال",
        "description": "Hang a red tag on the damaged one and cut off its plug.",
        "description_ar": "علّق بطاقة حمراء على التالفة واقطع فيشتها."
      }
    ]
  },
  {
    "code": "TLS-06",
    "title": "Nail gun fires into a hand or a mate",
    "title_ar": "طلقة مسدس المسامير في يد أو زميل",
    "description": "Bumped with the finger on the trigger, it shoots again. Thin plywood does not stop the nail.",
    "description_ar": "إذا اصطدم والإصبع على الزناد أطلق مرة ثانية، والخشب الرقيق لا يوقف المسمار.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Muzzle safety above 100 psi",
        "title_ar": "أمان على الفوهة فوق 100 رطل للبوصة",
        "description": "It fires only when pressed on the work. Choose the trigger that shoots one nail for each pull.",
        "description_ar": "لا يطلق إلا مضغوطًا على الشغلة. واختر زنادًا يطلق مسمارًا واحدًا لكل ضغطة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Air off before you clear a jam",
        "title_ar": "افصل الهواء قبل إخراج مسمار محشور",
        "description": "Also when you walk, climb or hand it over.",
        "description_ar": "وكذلك عند المشي أو الصعود أو تسليمه لغيرك."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Free hand a forearm away",
        "title_ar": "اليد الأخرى على بُعد ذراع",
        "description": "Nobody stands behind the board. A nail in the body stays in until the doctor takes it out.",
        "description_ar": "لا يقف أحد خلف اللوح. والمسمار الذي دخل الجسم لا يُخرجه إلا الطبيب."
      }
    ]
  },
  {
    "code": "TLS-07",
    "title": "Powder-actuated tool shoots through",
    "title_ar": "نفاذ طلقة مسدس التثبيت بالخراطيش",
    "description": "The pin goes through block or plaster and hits somebody in the next room.",
    "description_ar": "يخترق المسمار الطوب أو الجبس ويصيب شخصًا في الغرفة المجاورة.",
    "controls": [
      {
        "type": "SUBSTITUTION",
        "title": "Drill and anchor in soft walls",
        "title_ar": "اثقب وثبّت بالفيشر في الجدران الضعيفة",
        "description": "Use the powder tool only on solid concrete and steel, away from edges.",
        "description_ar": "مسدس الخراطيش للخرسانة المصمتة والحديد فقط، وبعيدًا عن الحواف."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Trained on this very tool",
        "title_ar": "مدرب على هذا المسدس نفسه",
        "description": "The card names the model. Tool and charges are locked away separately.",
        "description_ar": "بطاقته تذكر الطراز. والمسدس والخراطيش يُحفظان مقفولين كل على حدة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Misfire: hold 30 seconds",
        "title_ar": "لم تنطلق: اضغط 30 ثانية",
        "description": "Keep it pressed to the work, then unload as its manual says and drop the charge in water.",
        "description_ar": "أبقه مضغوطًا على الشغلة، ثم فرغه حسب الدليل وضع الخرطوشة في الماء."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Clear the far side of the wall",
        "title_ar": "أخلِ الجهة الأخرى من الحائط",
        "description": "One man stands there at the door while the tool is in use.",
        "description_ar": "يقف شخص عند بابها ما دام المسدس مستعملًا."
      }
    ]
  },
  {
    "code": "TLS-08",
    "title": "Compressed air in the body",
    "title_ar": "دخول الهواء المضغوط إلى الجسم",
    "description": "A jet on skin or clothes blows air into the blood or tears the gut. As a joke it has killed apprentices.",
    "description_ar": "نفخة على الجلد أو الملابس تُدخل الهواء إلى الدم أو تمزق الأمعاء. قتلت متدربين على سبيل المزاح.",
    "controls": [
      {
        "type": "SUBSTITUTION",
        "title": "Vacuum or brush instead of air",
        "title_ar": "مكنسة شفط أو فرشاة بدل الهواء",
        "description": "People and clothes are never blown clean.",
        "description_ar": "لا يُنظف أحد ولا ملابسه بالهواء أبدًا."
      },
      {
        "type": "ENGINEERING",
        "title": "Air nozzle below 30 psi",
        "title_ar": "فوهة نفخ أقل من 30 رطلًا للبوصة",
        "description": "With a side vent and a chip screen.",
        "description_ar": "بفتحة تنفيس جانبية وواقٍ من الرايش."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Goggles on, others out of the jet",
        "title_ar": "نظارة عليك والآخرون بعيدًا",
        "description": "Blow downward and away from doors and walkways.",
        "description_ar": "انفخ إلى أسفل وبعيدًا عن الأبواب والممرات."
      }
    ]
  },
  {
    "code": "TLS-09",
    "title": "Air hose breaks loose",
    "title_ar": "انفلات خرطوم الهواء",
    "description": "The metal end whips at head height until somebody reaches the valve.",
    "description_ar": "الطرف المعدني يضرب بارتفاع الرأس حتى يصل أحدهم إلى المحبس.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Whip cable on every joint",
        "title_ar": "سلك أمان على كل وصلة",
        "description": "And the clip or pin in each coupling, never bent wire.",
        "description_ar": "ومعه تيلة أو مشبك في كل وصلة، وليس سلك رباط."
      },
      {
        "type": "ENGINEERING",
        "title": "Shut-off valve above 12.7 mm bore",
        "title_ar": "صمام قطع للخرطوم فوق 12.7 مم",
        "description": "Fitted at the compressor, it closes when the hose tears.",
        "description_ar": "يُركب عند الضاغط ويغلق إذا انقطع الخرطوم."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Close and vent, then uncouple",
        "title_ar": "أغلق ونفّس ثم افصل",
        "description": "Run the tool until it stops. Kinking the hose does not close it.",
        "description_ar": "شغّل العدة حتى تتوقف. ثني الخرطوم لا يغلقه."
      }
    ]
  },
  {
    "code": "TLS-10",
    "title": "Paint injected by a spray gun",
    "title_ar": "حقن الدهان بمسدس الرش",
    "description": "At 1,000 psi and more the jet goes through the skin. It looks like a pinprick and ends in amputation.",
    "description_ar": "من 1000 رطل للبوصة فأكثر يخترق الدهان الجلد. يبدو كوخزة إبرة وينتهي بالبتر.",
    "controls": [
      {
        "type": "ENGINEERING",
        "title": "Tip guard and trigger lock",
        "title_ar": "واقي الفوهة وقفل الزناد",
        "description": "Both work and stay on, also while the tip is cleaned.",
        "description_ar": "يعملان ويبقيان مركبين، حتى أثناء تنظيف الفوهة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Release the pressure at each stop",
        "title_ar": "فرّغ الضغط عند كل توقف",
        "description": "Pump off, gun into the bucket, valve open. Only then touch the tip.",
        "description_ar": "أطفئ المضخة، وفرّغ المسدس في الجردل، وافتح المحبس، ثم المس الفوهة."
      },
      {
        "type": "ADMINISTRATIVE",
        "title": "Pinprick: hospital within the hour",
        "title_ar": "وخزة: المستشفى خلال ساعة",
        "description": "Take the paint's data sheet along and say that it is an injection, not a cut.",
        "description_ar": "خذ معك صحيفة بيانات الدهان، وقل إنه حقن وليس جرحًا."
      }
    ]
  }
]$$);
