-- Building structures and taking them down.

select private.add_hazards('CONCRETE_MASONRY', $$[
  {
    "code": "CON-01",
    "severity": 5,
    "title": "Formwork collapses during the pour",
    "title_ar": "انهيار الشدة أثناء الصب",
    "description": "Wet concrete weighs 2.4 tonnes a cubic metre. One leaning prop starts the collapse, and the crew goes down with the slab.",
    "description_ar": "المتر المكعب من الخرسانة الطازجة يزن 2.4 طن. قائم واحد مائل يبدأ الانهيار، ويسقط الطاقم مع السقف.",
    "controls": [
      {
        "code": "CON-01-1",
        "type": "ENGINEERING",
        "title": "Formwork props as drawn, plumb and braced",
        "title_ar": "قوائم الشدة رأسية وبشكالاتها حسب الرسم",
        "description": "On firm bases, with the right pin and not a piece of rebar. Above one prop's height the engineer designs the tower.",
        "description_ar": "على قواعد ثابتة، وببنز أصلي وليس قطعة سيخ. وإذا زاد الارتفاع عن طول القائم صمم المهندس البرج."
      },
      {
        "code": "CON-01-2",
        "type": "ADMINISTRATIVE",
        "title": "Engineer signs for the formwork on the day",
        "title_ar": "المهندس يوقع على الشدة يوم الصب",
        "description": "The check is a walk below, drawing in hand, before the first truck.",
        "description_ar": "بعد مروره تحتها والرسم في يده، وقبل أول خلاطة."
      },
      {
        "code": "CON-01-3",
        "type": "ADMINISTRATIVE",
        "title": "Pour evenly, in thin layers",
        "title_ar": "صب بالتساوي وبطبقات رقيقة",
        "description": "No heap under the hose, and no faster up a wall or column than the design allows.",
        "description_ar": "لا كومة تحت الخرطوم، ولا أسرع في الحوائط والأعمدة مما يسمح به التصميم."
      },
      {
        "code": "CON-01-4",
        "type": "ADMINISTRATIVE",
        "title": "Nobody under a slab during the pour",
        "title_ar": "لا أحد تحت السقف أثناء الصب",
        "description": "One watcher looks at the props from outside the edge and stops the pump by radio.",
        "description_ar": "مراقب واحد يتابع القوائم من خارج الحافة ويوقف المضخة باللاسلكي."
      }
    ]
  },
  {
    "code": "CON-02",
    "severity": 5,
    "title": "Props taken out too early",
    "title_ar": "فك القوائم قبل موعدها",
    "description": "The slab looks hard after three days and is not. The floor above is standing on it.",
    "description_ar": "السقف يبدو صلبًا بعد ثلاثة أيام وهو ليس كذلك، والدور الذي فوقه محمول عليه.",
    "controls": [
      {
        "code": "CON-02-1",
        "type": "ENGINEERING",
        "title": "Reprop slabs bay by bay",
        "title_ar": "أعد تدعيم السقف باكية بعد باكية",
        "description": "Strip one bay, prop it again, then go on. The drawing says how many floors stay propped.",
        "description_ar": "فك باكية وأعد تدعيمها ثم انتقل إلى التالية. الرسم يحدد عدد الأدوار التي تبقى مدعمة."
      },
      {
        "code": "CON-02-2",
        "type": "ADMINISTRATIVE",
        "title": "Strip on a test result, not on a date",
        "title_ar": "فك الشدة بنتيجة اختبار وليس بالتاريخ",
        "description": "The engineer releases each slab in writing after the cubes of that pour have passed.",
        "description_ar": "يأذن المهندس بفك كل سقف كتابةً بعد نجاح مكعبات هذه الصبة."
      },
      {
        "code": "CON-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Close the bay while stripping formwork",
        "title_ar": "أغلق الباكية أثناء فك الشدة",
        "description": "Only the stripping crew goes in, and works from the finished side so that panels fall away from them.",
        "description_ar": "لا يدخلها إلا طاقم الفك، ويبدأ من الجهة المنتهية لتسقط الألواح بعيدًا عنه."
      }
    ]
  },
  {
    "code": "CON-03",
    "severity": 5,
    "title": "New masonry wall falls over",
    "title_ar": "سقوط جدار حديث البناء",
    "description": "Fresh mortar holds nothing. Wind, a stacked pallet or a knock brings the wall down in one piece.",
    "description_ar": "المونة الطازجة لا تمسك شيئًا. الريح أو طبلية مسنودة أو صدمة تُسقط الجدار قطعة واحدة.",
    "controls": [
      {
        "code": "CON-03-1",
        "type": "ENGINEERING",
        "title": "Brace walls higher than 2.4 m",
        "title_ar": "دعّم الجدران الأعلى من 2.4 م",
        "description": "On both sides, until floor or roof holds the top. Build short lengths on windy days.",
        "description_ar": "من الجهتين حتى يمسكه السقف من أعلاه. وابنِ أطوالًا قصيرة في أيام الريح."
      },
      {
        "code": "CON-03-2",
        "type": "ENGINEERING",
        "title": "Keep-out zone: wall height plus 1.22 m",
        "title_ar": "منطقة ممنوعة: ارتفاع الجدار زائد 1.22 م",
        "description": "Fence that strip along the side without scaffold before the first course. A 3 m wall needs 4.22 m.",
        "description_ar": "سوّر هذا الشريط في الجهة الخالية من السقالة قبل أول مدماك. جدار 3 م يحتاج إلى 4.22 م."
      },
      {
        "code": "CON-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Nothing leans against a new wall",
        "title_ar": "لا شيء يُسند على جدار حديث",
        "description": "No pallets, ladders or backfill until the engineer says that the wall can take it.",
        "description_ar": "لا طبالي ولا سلالم ولا ردم حتى يقول المهندس إن الجدار يتحمل."
      }
    ]
  },
  {
    "code": "CON-04",
    "severity": 5,
    "title": "Falling onto rebar",
    "title_ar": "السقوط على أسياخ التسليح",
    "description": "Starter bars stand at knee height below every slab edge and go through a body like spears.",
    "description_ar": "الأشاير واقفة أسفل كل حافة وتخترق الجسم كالرماح.",
    "controls": [
      {
        "code": "CON-04-1",
        "type": "ELIMINATION",
        "title": "Bend or cut spare rebar ends",
        "title_ar": "اثنِ أطراف الأسياخ الزائدة أو قصّها",
        "description": "Ask for hooked starter bars in the drawings wherever people work above.",
        "description_ar": "اطلب أن تكون الأشاير مثنية في الرسومات حيثما يعمل الناس فوقها."
      },
      {
        "code": "CON-04-2",
        "type": "ENGINEERING",
        "title": "Timber trough or steel-cored caps on rebar",
        "title_ar": "غطاء خشبي أو كبسولات بقلب حديد للأسياخ",
        "description": "Plain plastic mushrooms stop scratches, not a falling body.",
        "description_ar": "الكبسولات البلاستيكية العادية تمنع الخدش ولا توقف من يسقط."
      },
      {
        "code": "CON-04-3",
        "type": "ADMINISTRATIVE",
        "title": "Cover bars before anyone works above",
        "title_ar": "غطِّ الأسياخ قبل أي عمل فوقها",
        "description": "Do it as well before a ladder or scaffold stands beside them.",
        "description_ar": "افعل ذلك أيضًا قبل نصب سلم أو سقالة بجوارها."
      }
    ]
  },
  {
    "code": "CON-05",
    "severity": 5,
    "title": "Concrete hose whips or bursts",
    "title_ar": "ضربة خرطوم الخرسانة أو انفجاره",
    "description": "Air locked behind a plug throws the end hose like a bat, mostly at the start and while clearing a blockage.",
    "description_ar": "الهواء المحبوس خلف الانسداد يقذف طرف الخرطوم كالعصا، وغالبًا في البداية أو أثناء التسليك.",
    "controls": [
      {
        "code": "CON-05-1",
        "type": "ENGINEERING",
        "title": "Safety cable on every hose coupling",
        "title_ar": "سلسلة أمان على كل وصلة خرطوم",
        "description": "No metal end on the last hose: it breaks heads.",
        "description_ar": "لا طرف معدني في آخر الخرطوم، فهو يكسر الرؤوس."
      },
      {
        "code": "CON-05-2",
        "type": "ADMINISTRATIVE",
        "title": "Nobody near the concrete hose at start-up",
        "title_ar": "لا أحد قرب خرطوم الخرسانة عند البدء",
        "description": "Take hold of it when concrete runs evenly, and stand where it cannot push you off an edge.",
        "description_ar": "يمسك العامل الخرطوم بعد أن تنساب الخرسانة بانتظام، ويقف حيث لا يدفعه الخرطوم عن حافة."
      },
      {
        "code": "CON-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Pump back before opening a concrete line",
        "title_ar": "اسحب الضغط قبل فتح خط الخرسانة",
        "description": "Run the pump in reverse, check that the pipe is slack, open the clamp from the side and turn the face away.",
        "description_ar": "شغّل المضخة عكسيًا وتأكد من ارتخاء الماسورة، وافتح القفيز من الجانب ووجهك بعيد."
      }
    ]
  },
  {
    "code": "CON-06",
    "severity": 5,
    "title": "Pump truck tips or touches a power line",
    "title_ar": "انقلاب مضخة الخرسانة أو ملامستها لخط كهرباء",
    "description": "An outrigger breaks through backfill or a manhole, or the boom unfolds into a power line.",
    "description_ar": "رجل المضخة تخترق الردم أو غرفة تفتيش، أو ينفرد الذراع نحو خط كهرباء.",
    "controls": [
      {
        "code": "CON-06-1",
        "type": "ENGINEERING",
        "title": "Pump outriggers full out on steel plates",
        "title_ar": "أرجل المضخة مفرودة على ألواح حديد",
        "description": "As far from a trench or basement as it is deep. Legs half out mean a shorter boom, by the maker's chart only.",
        "description_ar": "بعيدة عن أي حفرة أو بدروم بقدر عمقه. والأرجل نصف المفرودة تعني مدى أقل حسب جدول الشركة."
      },
      {
        "code": "CON-06-2",
        "type": "ADMINISTRATIVE",
        "title": "Set the pump up out of reach of power lines",
        "title_ar": "موقع لا يصل منه ذراع المضخة إلى الخطوط",
        "description": "Choose the place the day before. If the boom could come near a line, plan it as work near power lines.",
        "description_ar": "اختر المكان قبلها بيوم. إذا أمكن للذراع الاقتراب من خط فخطط له كعمل قرب خطوط الكهرباء."
      },
      {
        "code": "CON-06-3",
        "type": "ADMINISTRATIVE",
        "title": "Pump operator or signaller sees the hose",
        "title_ar": "سائق المضخة أو عامل الإشارة يرى الخرطوم",
        "description": "The remote control goes up to the slab with the operator, and nobody else holds it.",
        "description_ar": "ينتقل السائق إلى السقف ومعه جهاز التحكم، ولا يمسكه غيره."
      }
    ]
  },
  {
    "code": "CON-07",
    "severity": 5,
    "title": "Fall from the slab edge or wall form",
    "title_ar": "السقوط من حافة السقف أو شدة الحائط",
    "description": "Carpenters balance on beams and panels at the edge before any rail can stand there.",
    "description_ar": "النجارون يوازنون أنفسهم على الكمرات والألواح عند الحافة قبل وجود أي درابزين.",
    "controls": [
      {
        "code": "CON-07-1",
        "type": "ENGINEERING",
        "title": "Edge formwork with its platform and rail",
        "title_ar": "شدة الحافة ومعها منصة ودرابزين",
        "description": "Use a system that brings them along, and set it before the deck panels.",
        "description_ar": "استعمل نظامًا يأتي بهما معه، وركّبه قبل ألواح السقف."
      },
      {
        "code": "CON-07-2",
        "type": "ENGINEERING",
        "title": "Working platform on wall forms",
        "title_ar": "منصة عمل على شدة الحوائط",
        "description": "Full width and with a ladder. Nobody climbs the walers or stands on the reinforcement.",
        "description_ar": "بعرض كامل وبسلم. لا يتسلق أحد العوارض ولا يقف على التسليح."
      },
      {
        "code": "CON-07-3",
        "type": "PPE",
        "title": "Clip on while setting the first panels",
        "title_ar": "اربط حزامك عند تركيب أول الألواح",
        "description": "To a column loop or a line that the engineer accepted, never to loose formwork.",
        "description_ar": "في حلقة عمود أو حبل وافق عليه المهندس، وليس في شدة غير مثبتة."
      }
    ]
  },
  {
    "code": "CON-08",
    "severity": 5,
    "title": "Precast panel or rebar cage topples",
    "title_ar": "سقوط لوح سابق الصب أو قفص حديد",
    "description": "A panel with one brace or a tall cage without guys falls flat on the people fixing the next one.",
    "description_ar": "لوح بدعامة واحدة أو قفص عالٍ دون شدادات يسقط على من يثبت التالي.",
    "controls": [
      {
        "code": "CON-08-1",
        "type": "ENGINEERING",
        "title": "Two braces on each panel before release",
        "title_ar": "دعامتان لكل لوح قبل فك الخطاف",
        "description": "Bolted to panel and floor as designed. Cages get guys in four directions.",
        "description_ar": "مثبتتان في اللوح والأرضية حسب التصميم، والأقفاص لها شدادات من أربع جهات."
      },
      {
        "code": "CON-08-2",
        "type": "ENGINEERING",
        "title": "Lift precast only by its cast-in points",
        "title_ar": "ارفع الألواح من نقاط الرفع المصبوبة فقط",
        "description": "Use the clutch made for them, and wait until the concrete has the strength that the maker asks for.",
        "description_ar": "استعمل الخطاف المخصص لها، وانتظر حتى تبلغ الخرسانة المقاومة التي تطلبها الشركة."
      },
      {
        "code": "CON-08-3",
        "type": "ADMINISTRATIVE",
        "title": "Stay out of the panel's falling length",
        "title_ar": "ابتعد عن اللوح بقدر ارتفاعه",
        "description": "Mark the height of the panel on the ground and keep others outside until it is braced.",
        "description_ar": "علّم على الأرض مسافة تساوي ارتفاع اللوح، وأبعد الآخرين حتى يُدعّم."
      }
    ]
  },
  {
    "code": "CON-09",
    "severity": 5,
    "title": "Prestressing strand snaps",
    "title_ar": "انقطاع كابل الشد المسبق",
    "description": "A strand or wedge that lets go under the jack flies like a bullet along its own line.",
    "description_ar": "الكابل أو الخابور الذي يفلت أثناء الشد ينطلق كالرصاصة على امتداد خطه.",
    "controls": [
      {
        "code": "CON-09-1",
        "type": "ENGINEERING",
        "title": "Shields at both ends of the strand",
        "title_ar": "ساتر عند طرفي الكابل",
        "description": "Heavy timber or sandbags behind the jack and the dead end, fixed so that they stay there when hit.",
        "description_ar": "خشب ثقيل أو أكياس رمل خلف الجك والطرف الآخر، مثبتة لتبقى مكانها عند الضربة."
      },
      {
        "code": "CON-09-2",
        "type": "ADMINISTRATIVE",
        "title": "Nobody in line with a strand under load",
        "title_ar": "لا أحد على امتداد كابل مشدود",
        "description": "Stand beside the jack, close both ends off and sound a horn before each pull.",
        "description_ar": "قف بجانب الجك، وأغلق الطرفين، وأطلق البوق قبل كل شدة."
      },
      {
        "code": "CON-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Stressing crew only, with gauge records",
        "title_ar": "طاقم الشد وحده ومعه سجل الضغط",
        "description": "Stop when pressure and stretch do not agree. Never hammer or burn a strand under load.",
        "description_ar": "توقف إذا لم يتفق الضغط مع الاستطالة. لا تطرق كابلًا مشدودًا ولا تقصه باللهب."
      }
    ]
  },
  {
    "code": "CON-10",
    "severity": 4,
    "title": "Wet cement in eyes and boots",
    "title_ar": "الأسمنت الطازج في العين والحذاء",
    "description": "It burns without pain at first. By evening the skin is gone to the flesh, and an eye can be lost in minutes.",
    "description_ar": "يحرق دون ألم في البداية، وفي المساء يكون الجلد قد تآكل. والعين قد تُفقد خلال دقائق.",
    "controls": [
      {
        "code": "CON-10-1",
        "type": "ENGINEERING",
        "title": "Clean water and an eyewash at the pour",
        "title_ar": "مياه نظيفة ودش عيون عند الصب",
        "description": "Close enough to reach with closed eyes. A hose with a gentle flow will do.",
        "description_ar": "قريب يمكن الوصول إليه والعينان مغمضتان، ويكفي خرطوم هادئ التدفق."
      },
      {
        "code": "CON-10-2",
        "type": "ADMINISTRATIVE",
        "title": "Cement in the eye: rinse for 20 minutes",
        "title_ar": "أسمنت في العين: اغسلها 20 دقيقة",
        "description": "Hold the lids open, rinse without a break, and go to a doctor even when it feels better.",
        "description_ar": "افتح الجفنين واغسل دون توقف، واذهب إلى الطبيب حتى لو تحسنت."
      },
      {
        "code": "CON-10-3",
        "type": "PPE",
        "title": "High boots, long gloves, goggles",
        "title_ar": "حذاء طويل وقفاز طويل ونظارة مغلقة",
        "description": "Trousers over the boots. Wet concrete inside: take boots and socks off now and wash.",
        "description_ar": "البنطلون فوق الحذاء. دخلت الخرسانة؟ اخلع الحذاء والجورب فورًا واغسل."
      }
    ]
  }
]$$);

select private.add_hazards('DEMOLITION', $$[
  {
    "code": "DEM-01",
    "severity": 5,
    "title": "Building collapses before its turn",
    "title_ar": "انهيار المبنى قبل أوانه",
    "description": "One wall or column taken out of order can bring everything down on the crew, the machine and the street.",
    "description_ar": "جدار أو عمود يُزال في غير ترتيبه يُسقط كل شيء على الطاقم والمعدة والشارع.",
    "controls": [
      {
        "code": "DEM-01-1",
        "type": "ELIMINATION",
        "title": "Demolish by machine from outside",
        "title_ar": "اهدم بمعدة من خارج المبنى",
        "description": "A long-reach excavator keeps people out of the building. Hand work is for what the machine cannot do.",
        "description_ar": "الحفار طويل الذراع يُبقي الناس خارج المبنى، واليدوي فقط لما لا تقدر عليه المعدة."
      },
      {
        "code": "DEM-01-2",
        "type": "ENGINEERING",
        "title": "Prop parts that will stand alone",
        "title_ar": "اسند الأجزاء التي ستبقى وحدها",
        "description": "Brace walls, balconies and stairs before their support goes. Damaged buildings are propped before anyone enters.",
        "description_ar": "دعّم الجدران والبلكونات والسلالم قبل إزالة ما يحملها. والمبنى المتضرر يُدعّم قبل دخول أي شخص."
      },
      {
        "code": "DEM-01-3",
        "type": "ADMINISTRATIVE",
        "title": "Written engineering survey before starting",
        "title_ar": "معاينة هندسية مكتوبة قبل البدء",
        "description": "A competent person looks at frame, floors and neighbours and writes the order of work. A walk and a talk do not count.",
        "description_ar": "يفحص شخص مختص الهيكل والأسقف والجيران ويكتب ترتيب العمل. الجولة الشفهية لا تكفي."
      },
      {
        "code": "DEM-01-4",
        "type": "ADMINISTRATIVE",
        "title": "Demolish from the top down, floor by floor",
        "title_ar": "اهدم من أعلى إلى أسفل دورًا بعد دور",
        "description": "Finish one storey and clear it before touching the next. Any crack, noise or sag: everybody out.",
        "description_ar": "أنهِ الدور وأخله قبل لمس التالي. أي شرخ أو صوت أو هبوط: يخرج الجميع."
      }
    ]
  },
  {
    "code": "DEM-02",
    "severity": 5,
    "title": "Live cable, gas or steam in the walls",
    "title_ar": "كهرباء أو غاز أو بخار داخل الجدران",
    "description": "The pipe that was surely closed years ago is the one that burns.",
    "description_ar": "الماسورة التي أُغلقت بالتأكيد منذ سنوات هي التي تحترق.",
    "controls": [
      {
        "code": "DEM-02-1",
        "type": "ELIMINATION",
        "title": "Cut and cap services outside the building",
        "title_ar": "افصل المرافق وسدها خارج المبنى",
        "description": "Power, gas, water, steam and sewer, each confirmed by its owner in writing or with a photo.",
        "description_ar": "الكهرباء والغاز والمياه والبخار والصرف، وكل منها بتأكيد من مالكه مكتوبًا أو مصورًا."
      },
      {
        "code": "DEM-02-2",
        "type": "ENGINEERING",
        "title": "Site power on its own cable",
        "title_ar": "كهرباء الموقع على كابل مستقل",
        "description": "Run it outside the structure in one colour. Every other wire that turns up is taken as live.",
        "description_ar": "مدّه خارج المبنى بلون واحد، وكل سلك آخر يظهر اعتبره مكهربًا."
      },
      {
        "code": "DEM-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Test again for power and gas at each wall",
        "title_ar": "أعد اختبار الكهرباء والغاز عند كل جدار",
        "description": "On each floor before breaking in, also where the plan shows nothing.",
        "description_ar": "في كل دور قبل التكسير، حتى حيث لا يُظهر الرسم شيئًا."
      }
    ]
  },
  {
    "code": "DEM-03",
    "severity": 5,
    "title": "Floor gives way under rubble or machine",
    "title_ar": "انهيار السقف تحت الأنقاض أو المعدة",
    "description": "A metre of rubble weighs more than any office floor was built for.",
    "description_ar": "ارتفاع متر من الأنقاض أثقل مما صُمم له أي سقف مكاتب.",
    "controls": [
      {
        "code": "DEM-03-1",
        "type": "ENGINEERING",
        "title": "Prop the floors below the machine",
        "title_ar": "دعّم الأدوار تحت المعدة",
        "description": "As many storeys as the engineer says, before the mini excavator is lifted up.",
        "description_ar": "بعدد الأدوار التي يحددها المهندس، قبل رفع الحفار الصغير."
      },
      {
        "code": "DEM-03-2",
        "type": "ADMINISTRATIVE",
        "title": "Clear rubble off the floors as it falls",
        "title_ar": "أزل الأنقاض عن الأسقف أولًا بأول",
        "description": "It never lies higher than the mark that the engineer painted on the columns, and never against a wall.",
        "description_ar": "لا تتجاوز العلامة التي رسمها المهندس على الأعمدة، ولا تتكوم على جدار."
      },
      {
        "code": "DEM-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Nobody on the floors below the machine",
        "title_ar": "لا أحد في الأدوار تحت المعدة",
        "description": "Lock the stairs to them while it breaks concrete, and call the crew up by name first.",
        "description_ar": "اقفل السلالم المؤدية إليها أثناء التكسير، بعد أن تنادي أفراد الطاقم بالاسم."
      }
    ]
  },
  {
    "code": "DEM-04",
    "severity": 5,
    "title": "Rubble thrown or dropped outside",
    "title_ar": "أنقاض تُرمى أو تسقط خارج المبنى",
    "description": "A brick from the third floor kills on the pavement, and people walk under because it is quiet now.",
    "description_ar": "طوبة من الدور الثالث تقتل على الرصيف، والناس يمرون تحتها لأن المكان هادئ الآن.",
    "controls": [
      {
        "code": "DEM-04-1",
        "type": "ENGINEERING",
        "title": "Rubble goes down a closed chute",
        "title_ar": "الأنقاض تنزل في مجرى مغلق",
        "description": "Sections steeper than 45 degrees are closed on all sides, and a gate at the foot is shut during truck changes.",
        "description_ar": "الأجزاء الأشد ميلًا من 45 درجة مغلقة من كل جانب، وبوابتها السفلية تُغلق أثناء تبديل الشاحنات."
      },
      {
        "code": "DEM-04-2",
        "type": "ENGINEERING",
        "title": "Fence off where rubble can fall",
        "title_ar": "سوّر مكان سقوط الأنقاض",
        "description": "Solid hoarding and a roof over doors and pavements that stay in use.",
        "description_ar": "سور مصمت، ومظلة فوق الأبواب والأرصفة التي تبقى مستعملة."
      },
      {
        "code": "DEM-04-3",
        "type": "ADMINISTRATIVE",
        "title": "A guard at the foot of the chute",
        "title_ar": "حارس عند أسفل المجرى",
        "description": "The guard stops the dropping before anyone loads, sweeps or looks in.",
        "description_ar": "يوقف الإسقاط قبل أن يحمّل أحد أو يكنس أو ينظر إلى الداخل."
      }
    ]
  },
  {
    "code": "DEM-05",
    "severity": 5,
    "title": "Fall through holes in the floors",
    "title_ar": "السقوط من فتحات الأسقف",
    "description": "Every day there are new holes, stairs without rails and balconies held by nothing.",
    "description_ar": "كل يوم تظهر فتحات جديدة وسلالم بلا درابزين وبلكونات لا يحملها شيء.",
    "controls": [
      {
        "code": "DEM-05-1",
        "type": "ENGINEERING",
        "title": "Cover rubble holes between drops",
        "title_ar": "غطِّ فتحات الأنقاض بين مرات الإسقاط",
        "description": "A stop beam at the edge keeps barrows and feet back while the hole is open.",
        "description_ar": "كمرة صد عند الحافة توقف العربات والأقدام ما دامت الفتحة مفتوحة."
      },
      {
        "code": "DEM-05-2",
        "type": "ENGINEERING",
        "title": "Leave windows and stair rails till last",
        "title_ar": "اترك الشبابيك ودرابزين السلالم للآخر",
        "description": "On each floor they go after the rubble is out, not on the day when scrap is sold.",
        "description_ar": "تُزال بعد إخراج الأنقاض من الدور، وليس يوم بيع الخردة."
      },
      {
        "code": "DEM-05-3",
        "type": "ADMINISTRATIVE",
        "title": "One marked stair up and down",
        "title_ar": "سلم واحد معلَّم للصعود والنزول",
        "description": "Check it each morning, light it, and board the others up.",
        "description_ar": "افحصه كل صباح وأضئه، واقفل البقية بألواح."
      },
      {
        "code": "DEM-05-4",
        "type": "PPE",
        "title": "Harness where the crew opens a floor",
        "title_ar": "حزام لمن يفتح السقف",
        "description": "Tie back to a part that stays, on the side where the work started.",
        "description_ar": "اربط خلفك في جزء باقٍ، من الجهة التي بدأ منها العمل."
      }
    ]
  },
  {
    "code": "DEM-06",
    "severity": 5,
    "title": "Asbestos and lead",
    "title_ar": "الأسبستوس والرصاص",
    "description": "Old roofs, pipe lagging and paint give off dust that kills twenty years later, at home as well.",
    "description_ar": "الأسطح القديمة وعزل المواسير والدهانات تُخرج غبارًا يقتل بعد عشرين سنة، وفي البيت أيضًا.",
    "controls": [
      {
        "code": "DEM-06-1",
        "type": "ELIMINATION",
        "title": "Asbestos out before demolition, by licence",
        "title_ar": "إزالة الأسبستوس قبل الهدم بجهة مرخصة",
        "description": "Samples are taken from every suspect material. The building is handed over clean, with the laboratory's paper.",
        "description_ar": "تؤخذ عينات من كل مادة مشتبهة، ويُسلَّم المبنى نظيفًا ومعه شهادة المعمل."
      },
      {
        "code": "DEM-06-2",
        "type": "ADMINISTRATIVE",
        "title": "Unknown lagging: stop and close the room",
        "title_ar": "عزل مجهول: توقف وأغلق الغرفة",
        "description": "Do not sweep or bag it. Nobody returns before the result is known.",
        "description_ar": "لا تكنسه ولا تعبئه، ولا يعود أحد قبل ظهور النتيجة."
      },
      {
        "code": "DEM-06-3",
        "type": "PPE",
        "title": "Fitted mask and throwaway overalls",
        "title_ar": "كمامة مضبوطة وملابس تُرمى بعد العمل",
        "description": "For the licensed crew only. An ordinary dust mask does not hold these fibres.",
        "description_ar": "لطاقم الإزالة المرخص فقط. كمامة الغبار العادية لا تمنع هذه الألياف."
      }
    ]
  },
  {
    "code": "DEM-07",
    "severity": 5,
    "title": "Hit by the machine or its load",
    "title_ar": "ضربة المعدة أو حملها",
    "description": "Grabs, balls and shears throw steel and concrete further than the boom reaches.",
    "description_ar": "الكباشات والمقصات تقذف الحديد والخرسانة أبعد من مدى الذراع.",
    "controls": [
      {
        "code": "DEM-07-1",
        "type": "ENGINEERING",
        "title": "Guard over the machine's cab",
        "title_ar": "قفص حماية فوق كابينة المعدة",
        "description": "Roof and front grille against falling pieces, and a water spray run from a distance.",
        "description_ar": "للسقف والواجهة ضد القطع الساقطة، مع رش المياه عن بُعد."
      },
      {
        "code": "DEM-07-2",
        "type": "ADMINISTRATIVE",
        "title": "Clear zone of 1.5 times the wall's height",
        "title_ar": "منطقة خالية 1.5 مرة من ارتفاع الجدار",
        "description": "Measure from the wall that is being broken. Only the operator is inside it.",
        "description_ar": "تُقاس من الجدار الجاري هدمه، ولا يبقى داخلها إلا السائق."
      },
      {
        "code": "DEM-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Machine stops when anyone enters its zone",
        "title_ar": "تقف المعدة إذا دخل أي شخص منطقتها",
        "description": "Burners and scrap collectors enter after the operator has lowered the tool and answered on the radio.",
        "description_ar": "عمال القص والخردة يدخلون بعد أن يُنزل السائق الأداة ويرد على اللاسلكي."
      }
    ]
  },
  {
    "code": "DEM-08",
    "severity": 5,
    "title": "Old tank explodes when cut",
    "title_ar": "انفجار خزان قديم عند قصه",
    "description": "Fuel tanks, boilers and gas lines hold vapour for years. The torch finds it.",
    "description_ar": "خزانات الوقود والغلايات وخطوط الغاز تحتفظ بالأبخرة لسنوات، واللهب يجدها.",
    "controls": [
      {
        "code": "DEM-08-1",
        "type": "ELIMINATION",
        "title": "Take old tanks out whole",
        "title_ar": "أخرج الخزانات القديمة قطعة واحدة",
        "description": "Lift them and carry them to a yard that cleans tanks.",
        "description_ar": "ارفعها وانقلها إلى ساحة متخصصة في تنظيف الخزانات."
      },
      {
        "code": "DEM-08-2",
        "type": "SUBSTITUTION",
        "title": "Cut tanks cold, with water",
        "title_ar": "قص الخزانات على البارد مع المياه",
        "description": "With shears or a slow saw, after a gas test inside that day.",
        "description_ar": "بمقص أو منشار بطيء، بعد اختبار الغاز في داخلها في اليوم نفسه."
      },
      {
        "code": "DEM-08-3",
        "type": "ADMINISTRATIVE",
        "title": "Treat each closed vessel as full of vapour",
        "title_ar": "اعتبر كل وعاء مغلق ممتلئًا بالأبخرة",
        "description": "Nobody cuts, drills or hammers it before the supervisor has seen it open and tested.",
        "description_ar": "لا قص ولا ثقب ولا طرق قبل أن يراه المشرف مفتوحًا ومختبَرًا."
      }
    ]
  },
  {
    "code": "DEM-09",
    "severity": 5,
    "title": "Wall left standing overnight",
    "title_ar": "جدار يبقى قائمًا بعد الوردية",
    "description": "A free wall waits for wind or for children who come to play.",
    "description_ar": "الجدار الحر ينتظر الريح أو أطفالًا يأتون للعب.",
    "controls": [
      {
        "code": "DEM-09-1",
        "type": "ELIMINATION",
        "title": "Bring a started wall down the same day",
        "title_ar": "أسقط الجدار الذي بدأته في اليوم نفسه",
        "description": "Start nothing in the afternoon that cannot be finished by daylight.",
        "description_ar": "لا تبدأ بعد الظهر ما لا يمكن إنهاؤه في ضوء النهار."
      },
      {
        "code": "DEM-09-2",
        "type": "ENGINEERING",
        "title": "Shore walls that must stay overnight",
        "title_ar": "ادعم الجدران التي تبقى إلى الغد",
        "description": "Walls over one storey stand free only when the engineer designed them or the props to do so.",
        "description_ar": "لا يبقى جدار أعلى من طابق واحد حرًا إلا إذا صُمم هو أو دعاماته لذلك."
      },
      {
        "code": "DEM-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Lock the site and leave a guard",
        "title_ar": "أغلق الموقع واترك حارسًا",
        "description": "Check the fence, the openings and the last person out before the lights go off.",
        "description_ar": "راجع السور والفتحات وآخر من خرج قبل إطفاء الأنوار."
      }
    ]
  }
]$$);
