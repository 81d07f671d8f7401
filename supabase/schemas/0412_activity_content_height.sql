-- Working where people can fall.

select private.add_hazards('WORKING_AT_HEIGHT', $$[
  {
    "code": "WAH-01",
    "severity": 5,
    "title": "Fall over an open edge",
    "title_ar": "السقوط من حافة مفتوحة",
    "description": "One step back to look at the work, or one pull on a cable, is enough.",
    "description_ar": "خطوة واحدة للخلف لرؤية العمل، أو شدة واحدة لكابل، تكفي.",
    "controls": [
      {
        "code": "WAH-01-1",
        "type": "ELIMINATION",
        "title": "Bring the work down to the ground",
        "title_ar": "أنزل العمل إلى الأرض",
        "description": "Assemble, paint and fix on the ground, then lift the finished piece.",
        "description_ar": "جمّع وادهن وثبّت على الأرض، ثم ارفع القطعة جاهزة."
      },
      {
        "code": "WAH-01-2",
        "type": "ENGINEERING",
        "title": "Guardrails before any other work",
        "title_ar": "الدرابزين قبل أي عمل آخر",
        "description": "Top rail at about 1.1 m, mid rail and toe board. Whoever opens a gap closes it before leaving.",
        "description_ar": "عارضة علوية على نحو 1.1 م ووسطى ولوح قدم. من يفتح فتحة يغلقها قبل أن يغادر."
      },
      {
        "code": "WAH-01-3",
        "type": "ADMINISTRATIVE",
        "title": "Keep others 2 m back from open edges",
        "title_ar": "أبعد الآخرين مترين عن الحافة المفتوحة",
        "description": "Where a rail must come out, rope the area off and let in only the people who are clipped on.",
        "description_ar": "إذا لزم فك الدرابزين فسوّر المنطقة، ولا يدخلها إلا من هو مربوط."
      },
      {
        "code": "WAH-01-4",
        "type": "PPE",
        "title": "Lanyard too short to reach the edge",
        "title_ar": "حبل أقصر من أن يصل إلى الحافة",
        "description": "A fixed lanyard that ends before the edge is better than one that catches you after it.",
        "description_ar": "حبل ثابت ينتهي قبل الحافة أفضل من حبل يمسكك بعدها."
      }
    ]
  },
  {
    "code": "WAH-02",
    "severity": 5,
    "title": "Fall through a fragile roof",
    "title_ar": "السقوط من سطح هش",
    "description": "Asbestos cement, old steel sheet and skylights look solid and break under one foot.",
    "description_ar": "ألواح الأسبستوس والصاج القديم ومناور البلاستيك تبدو صلبة وتنكسر تحت قدم واحدة.",
    "controls": [
      {
        "code": "WAH-02-1",
        "type": "ELIMINATION",
        "title": "Replace roof sheets from below",
        "title_ar": "غيّر ألواح السطح من الأسفل",
        "description": "Use a lift platform under the roof, for lamps and leaks as well, so that nobody stands on it.",
        "description_ar": "استعمل رافعة أفراد تحت السقف، للكشافات والتسربات أيضًا، حتى لا يقف أحد فوقه."
      },
      {
        "code": "WAH-02-2",
        "type": "ENGINEERING",
        "title": "Boards across the purlins, nets below",
        "title_ar": "ألواح فوق المدادات وشباك تحتها",
        "description": "Crawling boards at least 0.6 m wide with a rail, and a net close under the work.",
        "description_ar": "ألواح مشي بعرض 0.6 م على الأقل ولها درابزين، وشبكة قريبة تحت العمل."
      },
      {
        "code": "WAH-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Treat every roof sheet as glass",
        "title_ar": "عامل كل لوح في السطح كأنه زجاج",
        "description": "Walk only where the supervisor has marked the way, never along the bolt line to save boards.",
        "description_ar": "امشِ فقط حيث علّم المشرف الطريق، ولا تمش على خط المسامير لتوفير الألواح."
      }
    ]
  },
  {
    "code": "WAH-03",
    "severity": 5,
    "title": "Fall through a floor opening",
    "title_ar": "السقوط من فتحة في الأرضية",
    "description": "A loose sheet of plywood over a shaft is a trap: people lift it and step forward into the hole.",
    "description_ar": "لوح خشب غير مثبت فوق فتحة هو فخ: يرفعه العامل ويخطو إلى الأمام فيسقط.",
    "controls": [
      {
        "code": "WAH-03-1",
        "type": "ELIMINATION",
        "title": "Cast small openings closed, or leave the mesh",
        "title_ar": "أغلق الفتحات الصغيرة بالصب أو اترك شبكها",
        "description": "Run the reinforcement through small openings and cut it only when the pipe is there.",
        "description_ar": "مرّر حديد التسليح داخل الفتحات الصغيرة، ولا تقصه إلا عند تركيب الماسورة."
      },
      {
        "code": "WAH-03-2",
        "type": "ENGINEERING",
        "title": "Fixed covers that carry a loaded worker",
        "title_ar": "أغطية مثبتة تتحمل عاملًا بحمله",
        "description": "They hold twice the weight that may come on them, are screwed down and painted HOLE in both languages.",
        "description_ar": "تتحمل ضعف الوزن المتوقع فوقها، ومثبتة بمسامير، ومكتوب عليها «فتحة» بالعربية والإنجليزية."
      },
      {
        "code": "WAH-03-3",
        "type": "ENGINEERING",
        "title": "Rails around lift and stair shafts",
        "title_ar": "درابزين حول مناور المصاعد والسلالم",
        "description": "Full height, on every floor, from the day the formwork is struck.",
        "description_ar": "بالارتفاع الكامل وفي كل دور، من يوم فك الشدة."
      },
      {
        "code": "WAH-03-4",
        "type": "ADMINISTRATIVE",
        "title": "One person answers for each cover",
        "title_ar": "لكل غطاء شخص مسؤول عنه",
        "description": "That person opens it, guards it and closes it. Covers are checked on the first walk of every shift.",
        "description_ar": "يفتحه ويحرسه ويغلقه. وتُراجع الأغطية في أول جولة من كل وردية."
      }
    ]
  },
  {
    "code": "WAH-04",
    "severity": 5,
    "title": "Harness catches too late",
    "title_ar": "الحزام يمسك متأخرًا",
    "description": "A 2 m lanyard clipped at the feet can need more than 6 m below. On the first floor the ground comes first.",
    "description_ar": "حبل طوله 2 م مربوط عند القدمين قد يحتاج إلى أكثر من 6 م تحته. في الدور الأول تصل الأرض قبله.",
    "controls": [
      {
        "code": "WAH-04-1",
        "type": "ENGINEERING",
        "title": "Anchor points above the head",
        "title_ar": "نقاط تثبيت فوق الرأس",
        "description": "They keep the free fall short. Directly overhead, they also stop the swing into a column.",
        "description_ar": "تُقصّر السقوط الحر. وإذا كانت فوقك مباشرة منعت ارتطامك بعمود عند التأرجح."
      },
      {
        "code": "WAH-04-2",
        "type": "ENGINEERING",
        "title": "Retractable block at low heights",
        "title_ar": "جهاز ذاتي السحب في الارتفاعات القليلة",
        "description": "It locks within a short drop. Use one rated for sharp edges when the line runs over steel or concrete.",
        "description_ar": "يمسك بعد مسافة قصيرة. استعمل نوعًا يتحمل الحواف الحادة إذا مر الحبل على حديد أو خرسانة."
      },
      {
        "code": "WAH-04-3",
        "type": "ADMINISTRATIVE",
        "title": "Measure the fall clearance before clipping on",
        "title_ar": "قِس المسافة الآمنة للسقوط قبل الربط",
        "description": "Compare it with the clearance that this task's check requires. Too little: use rails or a net instead of a harness.",
        "description_ar": "قارنها بالمسافة المطلوبة في فحص هذه المهمة. إن قلّت فاستعمل درابزين أو شبكة بدل الحزام."
      }
    ]
  },
  {
    "code": "WAH-05",
    "severity": 5,
    "title": "Anchor or harness fails",
    "title_ar": "انخلاع نقطة التثبيت أو تلف الحزام",
    "description": "A conduit, a scaffold tube or a sun-burnt strap holds someone who leans, but not someone who falls.",
    "description_ar": "ماسورة كهرباء أو عمود سقالة أو حزام أحرقته الشمس يتحمل من يستند، ولا يتحمل من يسقط.",
    "controls": [
      {
        "code": "WAH-05-1",
        "type": "ENGINEERING",
        "title": "Tie off to marked anchor points only",
        "title_ar": "اربط في نقاط التثبيت المعلَّمة فقط",
        "description": "Each holds 22.2 kN for each person tied to it, or is designed by a qualified person. Paint them in one colour.",
        "description_ar": "كل نقطة تتحمل 22.2 كيلونيوتن لكل شخص مربوط بها، أو يصممها شخص مؤهل. ادهنها بلون واحد."
      },
      {
        "code": "WAH-05-2",
        "type": "ADMINISTRATIVE",
        "title": "Check harness straps and hooks each day",
        "title_ar": "افحص أحزمة الجسم والخطاطيف يوميًا",
        "description": "Cuts, burns, paint or a hook that does not close: cut the harness up, do not hang it back.",
        "description_ar": "قطع أو حرق أو بوية أو خطاف لا يغلق: قص الحزام وتخلص منه، ولا تعِده إلى مكانه."
      },
      {
        "code": "WAH-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Scrap every harness that has caught a fall",
        "title_ar": "أتلف كل حزام أوقف سقوطًا",
        "description": "Harness, lanyard and block have done their one job, even if they look new.",
        "description_ar": "الحزام والحبل والجهاز أدّت مهمتها الوحيدة، حتى لو بدت جديدة."
      }
    ]
  },
  {
    "code": "WAH-06",
    "severity": 5,
    "title": "Left hanging in the harness",
    "title_ar": "البقاء معلقًا في الحزام",
    "description": "The leg straps hold the blood back. Someone who hangs still can lose consciousness within minutes.",
    "description_ar": "أحزمة الفخذين تحبس الدم، ومن يبقى معلقًا بلا حركة قد يفقد وعيه خلال دقائق.",
    "controls": [
      {
        "code": "WAH-06-1",
        "type": "ADMINISTRATIVE",
        "title": "Rescue kit and two trained people on hand",
        "title_ar": "معدات إنقاذ ومدربان اثنان في المكان",
        "description": "They can reach every spot of today's work and bring someone down at once. Civil defence comes too late.",
        "description_ar": "يصلان إلى كل نقطة في عمل اليوم ويُنزلان المصاب فورًا. الدفاع المدني يصل متأخرًا."
      },
      {
        "code": "WAH-06-2",
        "type": "ADMINISTRATIVE",
        "title": "Nobody works in a harness alone",
        "title_ar": "لا يعمل أحد بالحزام وحده",
        "description": "A second person watches all the time and has a radio.",
        "description_ar": "يراه شخص ثانٍ طوال الوقت ومعه لاسلكي."
      },
      {
        "code": "WAH-06-3",
        "type": "PPE",
        "title": "Foot loops on each harness",
        "title_ar": "حلقات للقدمين في كل حزام",
        "description": "Stand up in them and keep the legs moving until help comes.",
        "description_ar": "قف فيها وحرّك ساقيك حتى تصل المساعدة."
      }
    ]
  },
  {
    "code": "WAH-07",
    "severity": 5,
    "title": "Tools and materials fall on people",
    "title_ar": "سقوط أدوات ومواد على الناس",
    "description": "A spanner from 20 m can go through a helmet.",
    "description_ar": "مفتاح يسقط من 20 م قد يخترق الخوذة.",
    "controls": [
      {
        "code": "WAH-07-1",
        "type": "ENGINEERING",
        "title": "Toe boards and nets on open sides",
        "title_ar": "ألواح قدم وشباك في الجهات المفتوحة",
        "description": "Close the gap under the mid rail wherever material is stacked higher than the board.",
        "description_ar": "أغلق الفراغ تحت العارضة الوسطى حيثما زادت المواد المرصوصة عن اللوح."
      },
      {
        "code": "WAH-07-2",
        "type": "ENGINEERING",
        "title": "Tools tied to the belt or the structure",
        "title_ar": "الأدوات مربوطة بالحزام أو بالمنشأ",
        "description": "Lanyards for everything in the hand, a closed bag for bolts.",
        "description_ar": "رباط لكل ما في اليد، وشنطة مغلقة للمسامير."
      },
      {
        "code": "WAH-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Close the ground below the work",
        "title_ar": "أغلق الأرض تحت العمل",
        "description": "Barriers as wide as a falling piece can bounce, with a guard while anything is lifted or taken apart.",
        "description_ar": "حواجز بعرض يكفي لارتداد القطع، وعليها حارس أثناء الرفع أو الفك."
      }
    ]
  },
  {
    "code": "WAH-08",
    "severity": 5,
    "title": "Lift platform tips or crushes",
    "title_ar": "انقلاب رافعة الأفراد أو سحق من فيها",
    "description": "A wheel drops into a cover, or the basket drives up and pins the operator against a beam.",
    "description_ar": "تسقط عجلة في غطاء غرفة تفتيش، أو ترتفع السلة فتحشر السائق تحت كمرة.",
    "controls": [
      {
        "code": "WAH-08-1",
        "type": "ENGINEERING",
        "title": "Level, hard ground under the lift platform",
        "title_ar": "أرض صلبة مستوية تحت رافعة الأفراد",
        "description": "Walk the route first and plate over pits and trenches. The tilt alarm is never bridged.",
        "description_ar": "امشِ على المسار أولًا وغطِّ الحفر بألواح حديد. إنذار الميل لا يُلغى أبدًا."
      },
      {
        "code": "WAH-08-2",
        "type": "ADMINISTRATIVE",
        "title": "Someone below who can lower the basket",
        "title_ar": "شخص في الأسفل يعرف إنزال السلة",
        "description": "They have tried the emergency lowering today, and the key stays in the ground controls.",
        "description_ar": "جرّب الإنزال الطارئ اليوم، والمفتاح في لوحة التحكم السفلية."
      },
      {
        "code": "WAH-08-3",
        "type": "PPE",
        "title": "Short lanyard clipped inside the basket",
        "title_ar": "حبل قصير مربوط داخل السلة",
        "description": "A boom that jerks throws people out. Use the marked point, never the building, and keep both feet on the floor.",
        "description_ar": "اهتزاز الذراع يقذف من في السلة. اربط في النقطة المعلَّمة وليس في المبنى، والقدمان على أرضيتها."
      }
    ]
  },
  {
    "code": "WAH-09",
    "severity": 5,
    "title": "Wind takes a sheet or a worker",
    "title_ar": "الريح تخطف لوحًا أو عاملًا",
    "description": "A roof sheet in a gust is a sail, and it takes along whoever does not let go.",
    "description_ar": "لوح الصاج مع هبّة ريح يصبح شراعًا، ويسحب معه من لا يتركه.",
    "controls": [
      {
        "code": "WAH-09-1",
        "type": "ENGINEERING",
        "title": "Strap sheet stacks, fix each sheet at once",
        "title_ar": "اربط رصات الألواح وثبّت كل لوح فورًا",
        "description": "Open one bundle at a time and leave no sheet on the roof with fewer than two fixings at a break.",
        "description_ar": "افتح ربطة واحدة في كل مرة، ولا تترك لوحًا على السطح وقت الراحة بأقل من مسمارين."
      },
      {
        "code": "WAH-09-2",
        "type": "ADMINISTRATIVE",
        "title": "Stop roof sheeting at 10 m/s of wind",
        "title_ar": "أوقف تركيب ألواح السطح عند ريح 10 م/ث",
        "description": "That is 36 km/h, measured at roof level. Stop earlier when a sheet pulls at the hands.",
        "description_ar": "أي 36 كم/س مقيسة على مستوى السطح. وتوقف قبلها إذا شدّ اللوح يديك."
      },
      {
        "code": "WAH-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Off the roof for rain, dust and lightning",
        "title_ar": "انزل من السطح مع المطر والغبار والبرق",
        "description": "Come back when the surface is dry and swept, with the supervisor's word.",
        "description_ar": "عُد بعد جفاف السطح وكنسه وبإذن المشرف."
      }
    ]
  }
]$$);

select private.add_hazards('SCAFFOLDING', $$[
  {
    "code": "SCF-01",
    "severity": 5,
    "title": "Scaffold pulls away from the building",
    "title_ar": "انفصال السقالة عن المبنى",
    "description": "A few ties taken out for plaster or windows are enough for the whole face to come down in the next wind.",
    "description_ar": "يكفي فك عدد من الرباطات من أجل اللياسة أو الشبابيك لتسقط الواجهة كلها مع أول ريح.",
    "controls": [
      {
        "code": "SCF-01-1",
        "type": "ENGINEERING",
        "title": "Scaffold tied and braced as drawn",
        "title_ar": "رباطات السقالة وشكالاتها حسب الرسم",
        "description": "Tie to the structure, not to windows or pipes. Sheeted scaffolds need a design of their own, with more ties.",
        "description_ar": "اربط في الهيكل وليس في الشبابيك أو المواسير. السقالة المغطاة بقماش تحتاج إلى تصميم خاص ورباطات أكثر."
      },
      {
        "code": "SCF-01-2",
        "type": "ADMINISTRATIVE",
        "title": "Only scaffolders take out a part",
        "title_ar": "لا يفك جزءًا من السقالة إلا عمالها",
        "description": "Another trade that needs a tie moved asks, and waits until the replacement is in.",
        "description_ar": "من يحتاج إلى نقل رباط يطلب ذلك وينتظر تركيب البديل."
      },
      {
        "code": "SCF-01-3",
        "type": "ADMINISTRATIVE",
        "title": "Check the scaffold each shift and after wind",
        "title_ar": "افحص السقالة كل وردية وبعد الريح",
        "description": "The competent person signs the tag at the foot of the ladder. No green tag of today, no climbing.",
        "description_ar": "يوقع الشخص المختص البطاقة أسفل السلم. لا بطاقة خضراء بتاريخ اليوم، لا صعود."
      }
    ]
  },
  {
    "code": "SCF-02",
    "severity": 5,
    "title": "Legs sink or slip",
    "title_ar": "غوص القوائم أو انزلاقها",
    "description": "Bricks, drums and loose fill under a leg give way after rain or a broken pipe.",
    "description_ar": "الطوب والبراميل والردم المفكك تحت القائم ينهار بعد المطر أو كسر ماسورة.",
    "controls": [
      {
        "code": "SCF-02-1",
        "type": "ENGINEERING",
        "title": "Base plate and sole board under each leg",
        "title_ar": "قاعدة ولوح خشب تحت كل قائم",
        "description": "On compacted ground, level, with the screw jack never wound out further than its maker allows.",
        "description_ar": "على أرض مدموكة ومستوية، ولا يُفتح الجك أكثر مما تسمح به الشركة المصنعة."
      },
      {
        "code": "SCF-02-2",
        "type": "ADMINISTRATIVE",
        "title": "No digging beside scaffold legs",
        "title_ar": "لا حفر بجوار قوائم السقالة",
        "description": "Ask the scaffold designer before a trench comes closer than its own depth, or trucks pass beside the legs.",
        "description_ar": "اسأل مصمم السقالة قبل أن يقترب خندق منها بأقل من عمقه، وقبل مرور الشاحنات بجوارها."
      },
      {
        "code": "SCF-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Clear the scaffold when its ground floods",
        "title_ar": "أخلِ السقالة إذا غمرت المياه أرضها",
        "description": "Everybody comes down after a burst pipe or washed-out ground, until the legs have been checked.",
        "description_ar": "ينزل الجميع بعد انفجار ماسورة أو انجراف التربة، حتى تُفحص القوائم."
      }
    ]
  },
  {
    "code": "SCF-03",
    "severity": 5,
    "title": "Platform overloaded",
    "title_ar": "تحميل زائد على المنصة",
    "description": "A pallet of blocks landed by crane weighs more than a bay is built for, and the boards break under it.",
    "description_ar": "طبلية طوب ينزلها الونش أثقل مما تتحمله الباكية، فتنكسر الألواح تحتها.",
    "controls": [
      {
        "code": "SCF-03-1",
        "type": "ENGINEERING",
        "title": "Loading bay for pallets",
        "title_ar": "منصة تحميل للطبليات",
        "description": "Materials land only on a bay designed for them, with a gate, and go on by barrow in small lots.",
        "description_ar": "تنزل المواد فقط على منصة مصممة لها وعليها بوابة، ثم تُنقل بعربة على دفعات صغيرة."
      },
      {
        "code": "SCF-03-2",
        "type": "ENGINEERING",
        "title": "Scaffold built for four times the load",
        "title_ar": "سقالة تتحمل أربعة أمثال الحمل",
        "description": "Add up workers, tools and materials for each bay, and compare them with this task's check before work starts.",
        "description_ar": "اجمع وزن العمال والأدوات والمواد لكل باكية، وقارنه بنتيجة الفحص في هذه المهمة قبل البدء."
      },
      {
        "code": "SCF-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Load tag in workers and bricks",
        "title_ar": "بطاقة حمولة بعدد العمال والطوب",
        "description": "A tag that says two workers and 50 bricks for each bay is understood. Kilograms are not.",
        "description_ar": "بطاقة تقول «عاملان و50 طوبة لكل باكية» يفهمها الجميع، أما الكيلوجرامات فلا."
      }
    ]
  },
  {
    "code": "SCF-04",
    "severity": 5,
    "title": "Fall from the platform",
    "title_ar": "السقوط من منصة السقالة",
    "description": "One missing rail or a board that tips at its end is enough, mostly where somebody passed material through.",
    "description_ar": "يكفي درابزين ناقص أو لوح ينقلب من طرفه، وغالبًا حيث مرر أحدهم مواد.",
    "controls": [
      {
        "code": "SCF-04-1",
        "type": "ENGINEERING",
        "title": "Rails on all open sides of the platform",
        "title_ar": "درابزين لكل جهة مفتوحة من المنصة",
        "description": "Top rail, mid rail and toe board, also on the inside when the gap to the wall is wider than 0.35 m.",
        "description_ar": "عارضة علوية ووسطى ولوح قدم، وكذلك من الداخل إذا زادت المسافة عن الحائط على 0.35 م."
      },
      {
        "code": "SCF-04-2",
        "type": "ENGINEERING",
        "title": "Platform boarded full width and tied down",
        "title_ar": "منصة مفروشة بعرضها كله وألواحها مربوطة",
        "description": "No gap wider than 25 mm, and each board reaches 0.15 to 0.3 m past its support.",
        "description_ar": "لا فراغ أوسع من 25 مم، وكل لوح يتجاوز مسنده من 0.15 إلى 0.3 م."
      },
      {
        "code": "SCF-04-3",
        "type": "ADMINISTRATIVE",
        "title": "Missing rail: close the bay",
        "title_ar": "درابزين ناقص: أغلق الباكية",
        "description": "Block it at both ends and call the scaffolders. Nobody works beside the gap, not even for five minutes.",
        "description_ar": "سدّها من الطرفين واستدعِ عمال السقالات. لا يعمل أحد بجوار الفتحة ولو خمس دقائق."
      }
    ]
  },
  {
    "code": "SCF-05",
    "severity": 5,
    "title": "Scaffolders fall while building it",
    "title_ar": "سقوط عمال السقالات أثناء التركيب",
    "description": "They work where there is no rail yet, with both hands full.",
    "description_ar": "يعملون حيث لا يوجد درابزين بعد، وأيديهم مشغولة.",
    "controls": [
      {
        "code": "SCF-05-1",
        "type": "ENGINEERING",
        "title": "Set the next guardrail from below",
        "title_ar": "ركّب الدرابزين التالي من الأسفل",
        "description": "Advance guardrails go in from the finished lift, so that nobody steps onto an open level.",
        "description_ar": "يُركب الدرابزين المتقدم من المنصة المكتملة، فلا يصعد أحد إلى مستوى مكشوف."
      },
      {
        "code": "SCF-05-2",
        "type": "ADMINISTRATIVE",
        "title": "Red tag and no ladder until it is complete",
        "title_ar": "بطاقة حمراء ودون سلم حتى تكتمل السقالة",
        "description": "Take the access ladder off an unfinished scaffold. Other trades will use it otherwise.",
        "description_ar": "ارفع سلم الصعود عن السقالة الناقصة، وإلا صعد عليها عمال آخرون."
      },
      {
        "code": "SCF-05-3",
        "type": "PPE",
        "title": "Scaffolders clip on with two hooks",
        "title_ar": "عمال السقالات يربطون بخطافين",
        "description": "One is always closed: on a standard or ledger that is tied in, above the waist, before the other comes off.",
        "description_ar": "أحدهما مقفول دائمًا: في قائم أو مدّاد مثبت فوق مستوى الوسط، قبل فك الآخر."
      }
    ]
  },
  {
    "code": "SCF-06",
    "severity": 5,
    "title": "Climbing the outside",
    "title_ar": "التسلق من الخارج",
    "description": "People climb braces because the ladder is 30 m away, and fall with a bucket in one hand.",
    "description_ar": "يتسلق العمال الشكالات لأن السلم على بُعد 30 م، فيسقطون وفي يدهم جردل.",
    "controls": [
      {
        "code": "SCF-06-1",
        "type": "ENGINEERING",
        "title": "Ladder or stairs for each step over 0.6 m",
        "title_ar": "سلم أو درج لكل فرق يزيد على 0.6 م",
        "description": "Inside the scaffold, with a trapdoor or a gate that closes itself, and close to where people work.",
        "description_ar": "داخل السقالة، وله باب أرضي أو بوابة تغلق وحدها، وقريب من مكان العمل."
      },
      {
        "code": "SCF-06-2",
        "type": "ADMINISTRATIVE",
        "title": "Climb with both hands free",
        "title_ar": "اصعد ويداك فارغتان",
        "description": "Material goes up by hoist or rope. Give the crew a wheel and a bucket that closes.",
        "description_ar": "المواد تصعد بالرافعة أو الحبل. وفّر للطاقم بكرة وجردلًا بغطاء."
      },
      {
        "code": "SCF-06-3",
        "type": "ADMINISTRATIVE",
        "title": "Stop the first person who climbs outside",
        "title_ar": "أوقف أول من يتسلق من الخارج",
        "description": "The others are watching. Then look for the cause: often a ladder is missing.",
        "description_ar": "الباقون يراقبون ما ستفعل. ثم ابحث عن السبب: غالبًا هناك سلم ناقص."
      }
    ]
  },
  {
    "code": "SCF-07",
    "severity": 5,
    "title": "Tubes and bricks fall on people below",
    "title_ar": "سقوط مواسير وطوب على من في الأسفل",
    "description": "A coupler kicked through a gap kills at street level.",
    "description_ar": "كلبس يسقط من فراغ بين الألواح يقتل من في الشارع.",
    "controls": [
      {
        "code": "SCF-07-1",
        "type": "ENGINEERING",
        "title": "Mesh or brick guard above the toe board",
        "title_ar": "شبك حماية فوق لوح القدم",
        "description": "Wherever material stands higher than the board. Over doors and pavements add a protective fan.",
        "description_ar": "حيثما زاد ارتفاع المواد على اللوح. وفوق الأبواب والأرصفة أضف مظلة حماية."
      },
      {
        "code": "SCF-07-2",
        "type": "ADMINISTRATIVE",
        "title": "Lower tubes, never drop them",
        "title_ar": "أنزل المواسير ولا ترمها",
        "description": "Hand to hand or by rope, with the ground below closed off and guarded.",
        "description_ar": "من يد إلى يد أو بالحبل، والأرض تحتها مغلقة وعليها حارس."
      },
      {
        "code": "SCF-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Sweep the boards at the end of the shift",
        "title_ar": "اكنس الألواح في نهاية الوردية",
        "description": "Loose couplers, offcuts and bottles are tomorrow's falling objects.",
        "description_ar": "الكلبسات والقصاصات والزجاجات المتروكة هي ما يسقط غدًا."
      }
    ]
  },
  {
    "code": "SCF-08",
    "severity": 5,
    "title": "Scaffold tubes touch a power line",
    "title_ar": "ملامسة مواسير السقالة لخط كهرباء",
    "description": "A 6 m tube turned on the platform reaches the line beside the building, and the whole scaffold is live.",
    "description_ar": "ماسورة 6 م تُلف فوق المنصة تصل إلى الخط المجاور للمبنى، فتصبح السقالة كلها مكهربة.",
    "controls": [
      {
        "code": "SCF-08-1",
        "type": "ELIMINATION",
        "title": "Power line off or moved before building",
        "title_ar": "افصل خط الكهرباء أو انقله قبل التركيب",
        "description": "Ask its owner weeks ahead. A plastic sleeve on the wire does not make it safe to touch.",
        "description_ar": "اطلب ذلك من المالك قبلها بأسابيع. الغلاف البلاستيكي على السلك لا يجعل لمسه آمنًا."
      },
      {
        "code": "SCF-08-2",
        "type": "ENGINEERING",
        "title": "Scaffold at least 3.1 m from power lines",
        "title_ar": "السقالة على بُعد 3.1 م من الخطوط على الأقل",
        "description": "That holds for lines up to 50 kV and for everything that people hold. Ask the owner for higher voltages.",
        "description_ar": "هذا لخطوط حتى 50 كيلوفولت، ويشمل كل ما في أيدي الناس. للجهد الأعلى اسأل المالك."
      },
      {
        "code": "SCF-08-3",
        "type": "ADMINISTRATIVE",
        "title": "Short tubes on the side of the power line",
        "title_ar": "مواسير قصيرة في جهة خط الكهرباء",
        "description": "Use half lengths there and pass them up inside the scaffold, never round the outside.",
        "description_ar": "استعمل هناك أنصاف أطوال ومررها من داخل السقالة وليس من خارجها."
      }
    ]
  },
  {
    "code": "SCF-09",
    "severity": 5,
    "title": "Mobile tower tips over",
    "title_ar": "انقلاب البرج المتحرك",
    "description": "It falls when it is pushed with someone on top, or when a load is hauled up its side.",
    "description_ar": "ينقلب عند دفعه وفوقه عامل، أو عند رفع حمل من جانبه.",
    "controls": [
      {
        "code": "SCF-09-1",
        "type": "ENGINEERING",
        "title": "Tower outriggers out and wheels locked",
        "title_ar": "أرجل البرج مفتوحة وعجله مقفول",
        "description": "Free-standing height at most three times the narrowest base outdoors. Higher towers are tied.",
        "description_ar": "ارتفاعه الحر في الخارج لا يزيد على ثلاثة أمثال أضيق عرض لقاعدته، وما زاد يُربط بالمبنى."
      },
      {
        "code": "SCF-09-2",
        "type": "ADMINISTRATIVE",
        "title": "Everybody down before the tower moves",
        "title_ar": "ينزل الجميع قبل تحريك البرج",
        "description": "Push at the base, on level ground, after looking for wires above and holes in front.",
        "description_ar": "ادفعه من القاعدة على أرض مستوية بعد النظر إلى الأسلاك فوقه والحفر أمامه."
      },
      {
        "code": "SCF-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Climb and lift inside the tower",
        "title_ar": "اصعد وارفع من داخل البرج",
        "description": "Ladder and rope stay within the base. A sheet or banner on the tower makes it a sail.",
        "description_ar": "السلم والحبل داخل القاعدة. وأي قماش أو لافتة على البرج تحوّله إلى شراع."
      }
    ]
  }
]$$);

select private.add_hazards('LADDERS_STAIRWAYS', $$[
  {
    "code": "LAD-01",
    "severity": 5,
    "title": "Ladder slides away at the foot",
    "title_ar": "انزلاق السلم من أسفله",
    "description": "On tiles, dust or steel the foot runs out in a moment, and the worker comes down with the ladder.",
    "description_ar": "على البلاط أو الغبار أو الصاج ينزلق السلم في لحظة، ويسقط العامل معه.",
    "controls": [
      {
        "code": "LAD-01-1",
        "type": "ENGINEERING",
        "title": "Tie the ladder near its top",
        "title_ar": "اربط السلم قرب أعلاه",
        "description": "Tie both side rails to something solid. Until that is done a second person holds the foot.",
        "description_ar": "اربط القائمين في شيء ثابت، وحتى يتم ذلك يمسك شخص ثانٍ السلم من أسفله."
      },
      {
        "code": "LAD-01-2",
        "type": "ENGINEERING",
        "title": "Foot of the ladder 1 m out for 4 m up",
        "title_ar": "أسفل السلم متر للخارج لكل أربعة أمتار",
        "description": "A ladder of 4 m stands 1 m from the wall, on level ground, with its rubber feet clean.",
        "description_ar": "سلم طوله 4 م يبعد أسفله 1 م عن الحائط، على أرض مستوية وأقدامه المطاطية نظيفة."
      },
      {
        "code": "LAD-01-3",
        "type": "ADMINISTRATIVE",
        "title": "No boxes, bricks or barrels under a ladder",
        "title_ar": "لا صناديق ولا طوب ولا براميل تحت السلم",
        "description": "Too short means a longer ladder or a platform. Level the ground instead of packing one foot.",
        "description_ar": "إن كان قصيرًا فأحضر أطول منه أو استعمل منصة. سوِّ الأرض ولا تضع حشوًا تحت قدم واحدة."
      }
    ]
  },
  {
    "code": "LAD-02",
    "severity": 5,
    "title": "Fall while working from the ladder",
    "title_ar": "السقوط أثناء العمل على السلم",
    "description": "Leaning out for the last half metre moves the body past the side rail, and the ladder turns.",
    "description_ar": "الميل لآخر نصف متر يُخرج الجسم عن القائم فيدور السلم.",
    "controls": [
      {
        "code": "LAD-02-1",
        "type": "ELIMINATION",
        "title": "Use a platform for drilling, cutting, lifting",
        "title_ar": "استعمل منصة للثقب والقطع والرفع",
        "description": "A ladder is for getting up and for light jobs under half an hour.",
        "description_ar": "السلم للصعود ولأعمال خفيفة تقل عن نصف ساعة."
      },
      {
        "code": "LAD-02-2",
        "type": "ADMINISTRATIVE",
        "title": "Belt buckle stays between the side rails",
        "title_ar": "إبزيم الحزام يبقى بين القائمين",
        "description": "When it would pass a rail, climb down and move the ladder.",
        "description_ar": "إذا كان سيتجاوز القائم فانزل وانقل السلم."
      },
      {
        "code": "LAD-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Two feet and one hand on the ladder",
        "title_ar": "القدمان ويد واحدة على السلم",
        "description": "Always. A job that needs both hands needs something else to stand on.",
        "description_ar": "دائمًا. العمل الذي يحتاج إلى اليدين يحتاج إلى ما تقف عليه غير السلم."
      }
    ]
  },
  {
    "code": "LAD-03",
    "severity": 5,
    "title": "Fall when stepping off at the top",
    "title_ar": "السقوط عند الانتقال من السلم إلى السطح",
    "description": "With nothing to hold above the roof edge, people turn around on the last rung and miss it.",
    "description_ar": "دون ما يُمسك فوق حافة السطح، يستدير العامل على آخر درجة فتفوته.",
    "controls": [
      {
        "code": "LAD-03-1",
        "type": "ENGINEERING",
        "title": "Ladder rises well above the landing",
        "title_ar": "السلم يعلو منصة الوصول بوضوح",
        "description": "Far enough to hold on while stepping off. If the ladder cannot reach, fix a grab rail and tie the top.",
        "description_ar": "بما يكفي لتمسك به وأنت تنتقل إلى المنصة. إن لم يصل السلم فركّب مقبضًا ثابتًا واربط أعلاه."
      },
      {
        "code": "LAD-03-2",
        "type": "ENGINEERING",
        "title": "Gate in the guardrail at the ladder",
        "title_ar": "بوابة في الدرابزين عند السلم",
        "description": "People step straight onto the floor instead of climbing over the guardrail.",
        "description_ar": "يخطو العامل إلى السطح مباشرة بدلًا من تسلق الدرابزين."
      },
      {
        "code": "LAD-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Tools go up by rope, not in the hand",
        "title_ar": "الأدوات تصعد بالحبل وليس في اليد",
        "description": "Pull them up after you have both feet on the floor.",
        "description_ar": "اسحبها بعد أن تقف بقدميك على السطح."
      }
    ]
  },
  {
    "code": "LAD-04",
    "severity": 4,
    "title": "Stepladder tips",
    "title_ar": "انقلاب السلم المزدوج",
    "description": "It goes over sideways when somebody pushes a drill or stands on the top step.",
    "description_ar": "ينقلب جانبًا حين يضغط العامل على الشنيور أو يقف على أعلى درجة.",
    "controls": [
      {
        "code": "LAD-04-1",
        "type": "SUBSTITUTION",
        "title": "Podium steps with a rail",
        "title_ar": "سلم منصة بدرابزين",
        "description": "They cost little and leave both hands for the work.",
        "description_ar": "رخيص ويترك اليدين للعمل."
      },
      {
        "code": "LAD-04-2",
        "type": "ENGINEERING",
        "title": "Stepladder fully open, spreaders locked",
        "title_ar": "السلم المزدوج مفتوح بالكامل ومفصلاته مقفولة",
        "description": "All four feet stand firm. Never lean it closed against a wall.",
        "description_ar": "الأقدام الأربع ثابتة، ولا تسنده مغلقًا على الحائط."
      },
      {
        "code": "LAD-04-3",
        "type": "ADMINISTRATIVE",
        "title": "Stay off a stepladder's top two steps",
        "title_ar": "لا تقف على آخر درجتين في السلم المزدوج",
        "description": "Face the work with the steps, so that you push along the ladder and not across it.",
        "description_ar": "اجعل درجات السلم في مواجهة العمل، فتضغط بطول السلم وليس من جانبه."
      }
    ]
  },
  {
    "code": "LAD-05",
    "severity": 5,
    "title": "Ladder breaks",
    "title_ar": "انكسار السلم",
    "description": "A cracked side rail or a home-made rung holds for months, then breaks under a worker with a cement bag.",
    "description_ar": "قائم مشروخ أو درجة مصنوعة في الموقع تتحمل شهورًا، ثم تنكسر تحت عامل يحمل شيكارة أسمنت.",
    "controls": [
      {
        "code": "LAD-05-1",
        "type": "SUBSTITUTION",
        "title": "Rated ladders, none nailed on site",
        "title_ar": "سلالم لها حمولة مقررة وليست من خشب الموقع",
        "description": "They hold four times the weight of the worker with tools and load, or 3.3 times for type 1A.",
        "description_ar": "تتحمل أربعة أمثال وزن العامل وأدواته وحمله، أو 3.3 أمثال للنوع الثقيل جدًا."
      },
      {
        "code": "LAD-05-2",
        "type": "ADMINISTRATIVE",
        "title": "Competent person inspects every ladder",
        "title_ar": "شخص مختص يفحص كل سلم",
        "description": "Rails, rungs, feet and locks, and again after a fall or a blow.",
        "description_ar": "القائمان والدرجات والأقدام والأقفال، ويعيد الفحص بعد أي سقوط أو صدمة."
      },
      {
        "code": "LAD-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Cut up broken ladders",
        "title_ar": "قطّع السلالم المكسورة",
        "description": "A ladder thrown behind the store is back in use tomorrow.",
        "description_ar": "السلم المرمي خلف المخزن يعود إلى العمل غدًا."
      }
    ]
  },
  {
    "code": "LAD-06",
    "severity": 5,
    "title": "Electric shock on the ladder",
    "title_ar": "صعق كهربائي على السلم",
    "description": "A metal ladder touches a cable, or a slight shock makes the worker let go.",
    "description_ar": "سلم معدني يلامس كابلًا، أو صدمة خفيفة تجعل العامل يترك يده.",
    "controls": [
      {
        "code": "LAD-06-1",
        "type": "ELIMINATION",
        "title": "Power off before climbing to lamps or boxes",
        "title_ar": "افصل الكهرباء قبل الصعود إلى كشاف أو علبة",
        "description": "They are dead and locked before the ladder goes up.",
        "description_ar": "تكون مفصولة وعليها قفل قبل نصب السلم."
      },
      {
        "code": "LAD-06-2",
        "type": "SUBSTITUTION",
        "title": "Fibreglass ladders for electrical jobs",
        "title_ar": "سلالم فيبرجلاس للأعمال الكهربائية",
        "description": "Aluminium and wire-reinforced ladders stay away from panels, wires and lines.",
        "description_ar": "سلالم الألومنيوم والمقواة بالسلك تبقى بعيدة عن اللوحات والأسلاك والخطوط."
      },
      {
        "code": "LAD-06-3",
        "type": "ADMINISTRATIVE",
        "title": "Look up for wires before raising a ladder",
        "title_ar": "ابحث عن الأسلاك فوقك قبل رفع السلم",
        "description": "Carry it flat. It stays at least 3.1 m away from any overhead line, even if it falls.",
        "description_ar": "احمله أفقيًا. يبقى على بُعد 3.1 م على الأقل من أي خط هوائي، حتى لو سقط."
      }
    ]
  },
  {
    "code": "LAD-07",
    "severity": 5,
    "title": "Door or vehicle hits the ladder",
    "title_ar": "باب أو مركبة تصدم السلم",
    "description": "The one on top sees nothing, and neither does the person who opens the door.",
    "description_ar": "من في الأعلى لا يرى، ومن يفتح الباب لا يرى كذلك.",
    "controls": [
      {
        "code": "LAD-07-1",
        "type": "ELIMINATION",
        "title": "Ladder away from doors and traffic",
        "title_ar": "السلم بعيد عن الأبواب والمركبات",
        "description": "Choose another spot, or do the job when door and lane are closed anyway.",
        "description_ar": "اختر مكانًا آخر، أو اعمل وقت إغلاق الباب أو المسار."
      },
      {
        "code": "LAD-07-2",
        "type": "ENGINEERING",
        "title": "Lock the door or close the lane",
        "title_ar": "أغلق الباب بالمفتاح أو أغلق المسار",
        "description": "Barriers stand 2 m out on the side where traffic comes from.",
        "description_ar": "توضع الحواجز على بُعد مترين من جهة قدوم المركبات."
      },
      {
        "code": "LAD-07-3",
        "type": "ADMINISTRATIVE",
        "title": "One person on guard at the foot",
        "title_ar": "شخص يحرس أسفل السلم",
        "description": "Needed whenever the way has to stay open, and with no other job.",
        "description_ar": "يلزم كلما اضطررت إلى إبقاء الطريق مفتوحًا، ولا يعمل شيئًا آخر."
      }
    ]
  },
  {
    "code": "LAD-08",
    "severity": 5,
    "title": "Fall on stairs under construction",
    "title_ar": "السقوط على درج تحت الإنشاء",
    "description": "Stairs without rails, lamps or finished treads are used by everybody on site, in the dark and with loads.",
    "description_ar": "درج بلا درابزين ولا إضاءة ولا درجات مكتملة يستعمله كل من في الموقع، في الظلام ومع الأحمال.",
    "controls": [
      {
        "code": "LAD-08-1",
        "type": "ENGINEERING",
        "title": "Stair handrail from four steps up",
        "title_ar": "درابزين لكل درج من أربع درجات فأكثر",
        "description": "Fit it with the stairs, and a mid rail on the open side, on the day they are opened.",
        "description_ar": "يُركب مع الدرج، ومعه عارضة وسطى في الجهة المفتوحة، من يوم فتحه للاستعمال."
      },
      {
        "code": "LAD-08-2",
        "type": "ENGINEERING",
        "title": "Fill metal stair pans with timber",
        "title_ar": "املأ درجات الصاج بالخشب",
        "description": "Fit wood level with the edge until the concrete is cast. Empty pans catch the foot.",
        "description_ar": "ركّب خشبًا بمستوى الحافة حتى تُصب الخرسانة، فالدرجة الفارغة تمسك القدم."
      },
      {
        "code": "LAD-08-3",
        "type": "ADMINISTRATIVE",
        "title": "Nothing is stored on stairs",
        "title_ar": "لا تخزين على الدرج",
        "description": "Clear cables, tiles and water each morning, and change dead lamps the same day.",
        "description_ar": "أزل الكابلات والبلاط والمياه كل صباح، وغيّر اللمبات المحروقة في اليوم نفسه."
      }
    ]
  },
  {
    "code": "LAD-09",
    "severity": 4,
    "title": "Tools fall from the ladder",
    "title_ar": "سقوط الأدوات من فوق السلم",
    "description": "The helper who holds the foot stands exactly where the hammer comes down.",
    "description_ar": "المساعد الذي يمسك السلم يقف حيث يسقط الشاكوش تمامًا.",
    "controls": [
      {
        "code": "LAD-09-1",
        "type": "ENGINEERING",
        "title": "Tool belt with loops that close",
        "title_ar": "حزام أدوات بحلقات مغلقة",
        "description": "Nothing lies on the top step or hangs from a rung.",
        "description_ar": "لا شيء يوضع على أعلى درجة أو يُعلق في السلم."
      },
      {
        "code": "LAD-09-2",
        "type": "ADMINISTRATIVE",
        "title": "Tie the ladder, so that nobody holds it",
        "title_ar": "اربط السلم فلا يحتاج إلى من يمسكه",
        "description": "Nobody then stands under the work.",
        "description_ar": "فلا يقف أحد تحت العمل."
      },
      {
        "code": "LAD-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Keep the floor below the ladder clear",
        "title_ar": "أخلِ الأرض تحت السلم",
        "description": "Two metres around its foot, marked with cones where people pass.",
        "description_ar": "مترين حول أسفله، معلَّمة بأقماع حيث يمر الناس."
      }
    ]
  }
]$$);

select private.add_hazards('STEEL_ERECTION', $$[
  {
    "code": "STL-01",
    "severity": 5,
    "title": "Fall while connecting beams",
    "title_ar": "السقوط أثناء توصيل الكمرات",
    "description": "The connector sits on a narrow flange, pulls at a beam on the hook, and has no rail on any side.",
    "description_ar": "عامل توصيل الكمرات يجلس على شفة ضيقة ويسحب كمرة معلقة، ولا درابزين حوله.",
    "controls": [
      {
        "code": "STL-01-1",
        "type": "ELIMINATION",
        "title": "Bolt frames together on the ground",
        "title_ar": "جمّع الإطارات على الأرض",
        "description": "Lift frames and stair towers as one piece, with their rails and lifelines already on.",
        "description_ar": "ارفع الإطارات وأبراج السلالم قطعة واحدة، ودرابزينها وحبال النجاة مركبة عليها."
      },
      {
        "code": "STL-01-2",
        "type": "ENGINEERING",
        "title": "Reach the joint from a lift platform",
        "title_ar": "الوصول إلى الوصلة برافعة أفراد",
        "description": "Connect from a basket wherever the ground can carry the machine.",
        "description_ar": "اربط من داخل السلة حيثما تحملت الأرض الرافعة."
      },
      {
        "code": "STL-01-3",
        "type": "ADMINISTRATIVE",
        "title": "Only trained connectors may move untied",
        "title_ar": "دون ربط: عمال توصيل الكمرات المدربون فقط",
        "description": "Below 9.1 m or two storeys, whichever is lower, unless the company's own limit ties them in sooner. Harness on, ready to clip.",
        "description_ar": "تحت 9.1 م أو طابقين أيهما أقل، ما لم يوجب حد الشركة ربطهم قبل ذلك. والحزام عليهم جاهز للربط."
      },
      {
        "code": "STL-01-4",
        "type": "PPE",
        "title": "Everybody else is clipped on",
        "title_ar": "كل من عداهم مربوط",
        "description": "From 9.1 m or two storeys connectors clip on too, to a lifeline or beam clamp that was rigged below.",
        "description_ar": "من 9.1 م أو طابقين يربط عمال توصيل الكمرات أيضًا، في حبل نجاة أو مشبك كمرة رُكب من الأسفل."
      }
    ]
  },
  {
    "code": "STL-02",
    "severity": 5,
    "title": "Beam rolls off when unhooked",
    "title_ar": "انقلاب الكمرة بعد فك الخطاف",
    "description": "Held by one loose bolt it turns under whoever sits on it to free the sling.",
    "description_ar": "كمرة على مسمار واحد غير مشدود تدور تحت من يجلس عليها لفك الحبل.",
    "controls": [
      {
        "code": "STL-02-1",
        "type": "ENGINEERING",
        "title": "Two tight bolts at each end before release",
        "title_ar": "مسماران مشدودان في كل طرف قبل فك الخطاف",
        "description": "One is enough for diagonal bracing only. The hook stays loaded until both ends are reported.",
        "description_ar": "يكفي مسمار واحد للشكالات القطرية فقط. يبقى الونش حاملًا حتى يُبلَّغ عن الطرفين."
      },
      {
        "code": "STL-02-2",
        "type": "ENGINEERING",
        "title": "Seat or clip where beams share bolts",
        "title_ar": "مسند خاص حيث تشترك كمرتان في المسامير",
        "description": "The first beam needs a support of its own while the second one goes in.",
        "description_ar": "تحتاج الكمرة الأولى إلى مقعد أو مشبك يحملها أثناء تركيب الثانية."
      },
      {
        "code": "STL-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Competent person releases each cantilever",
        "title_ar": "الشخص المختص يأذن بتحرير كل كابولي",
        "description": "How many bolts or props hold it is that person's decision. A counted number is not enough.",
        "description_ar": "هو من يحدد عدد المسامير أو الدعامات، فالعدد المحسوب وحده لا يكفي."
      }
    ]
  },
  {
    "code": "STL-03",
    "severity": 5,
    "title": "Column falls over",
    "title_ar": "سقوط العمود",
    "description": "A column on green concrete or on repaired anchor bolts tears out when somebody climbs it or a beam bumps it.",
    "description_ar": "عمود على خرسانة لم تتصلب أو على جوايط مُصلَحة ينخلع إذا تسلقه عامل أو صدمته كمرة.",
    "controls": [
      {
        "code": "STL-03-1",
        "type": "ENGINEERING",
        "title": "Four anchor bolts in each column",
        "title_ar": "أربعة جوايط لكل عمود",
        "description": "Nuts on, base packed level, and guy ropes before the hook goes off whenever the engineer asks for them.",
        "description_ar": "الصواميل مركبة والقاعدة مستوية على حشو، مع شدادات قبل فك الخطاف إذا طلبها المهندس."
      },
      {
        "code": "STL-03-2",
        "type": "ADMINISTRATIVE",
        "title": "Concrete strength confirmed in writing",
        "title_ar": "تأكيد مكتوب لمقاومة الخرسانة",
        "description": "No steel goes up before the builder hands over the test result for footings and mortar.",
        "description_ar": "لا يُرفع حديد قبل أن يسلم المقاول نتيجة اختبار القواعد والمونة."
      },
      {
        "code": "STL-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Engineer approves each repaired anchor bolt",
        "title_ar": "المهندس يعتمد كل جاويط مُصلَح",
        "description": "A bolt that was bent, cut or welded is marked, and its column waits.",
        "description_ar": "الجاويط المثني أو المقطوع أو الملحوم يُعلَّم، وينتظر عموده."
      }
    ]
  },
  {
    "code": "STL-04",
    "severity": 5,
    "title": "Frame collapses before it is braced",
    "title_ar": "انهيار الهيكل قبل تركيب الشكالات",
    "description": "A row of frames stands like dominoes until the bracing is in. Wind or one pull with the crane brings all of it down.",
    "description_ar": "صف الإطارات يقف كقطع الدومينو حتى تُركب الشكالات، فتُسقطه الريح أو شدة واحدة من الونش.",
    "controls": [
      {
        "code": "STL-04-1",
        "type": "ENGINEERING",
        "title": "Brace the first bay before the next",
        "title_ar": "ثبّت الباكية الأولى قبل التالية",
        "description": "Guy ropes and bracing follow the erection drawing and stay until the engineer releases them.",
        "description_ar": "الشدادات والشكالات حسب رسم التركيب، وتبقى حتى يأذن المهندس بفكها."
      },
      {
        "code": "STL-04-2",
        "type": "ENGINEERING",
        "title": "No decking bundles on loose joists",
        "title_ar": "لا ربطات صاج على كمرات غير مثبتة",
        "description": "Set loads only on members that are bolted and bridged, over the supports.",
        "description_ar": "ضع الأحمال فقط على عناصر مربوطة ومثبتة جانبيًا، وفوق المساند."
      },
      {
        "code": "STL-04-3",
        "type": "ADMINISTRATIVE",
        "title": "Never leave a frame half braced",
        "title_ar": "لا تترك إطارًا ناقص التثبيت",
        "description": "Finish the bay before the break and before the shift ends, or take the last piece down.",
        "description_ar": "أكمل الباكية قبل الراحة وقبل نهاية الوردية، أو أنزل آخر قطعة."
      }
    ]
  },
  {
    "code": "STL-05",
    "severity": 5,
    "title": "Steel swings into people",
    "title_ar": "ضربة من حديد معلق",
    "description": "A beam on one sling turns with the wind and sweeps the connector off the column head.",
    "description_ar": "كمرة على حبل واحد تدور مع الريح فتُسقط العامل من رأس العمود.",
    "controls": [
      {
        "code": "STL-05-1",
        "type": "ENGINEERING",
        "title": "A tag line at each end of the beam",
        "title_ar": "حبل توجيه في كل طرف من الكمرة",
        "description": "Long enough to steer from outside the turning circle, and never wound round a hand.",
        "description_ar": "طويل بما يكفي للتوجيه من خارج دائرة الدوران، ولا يلفه أحد على يده."
      },
      {
        "code": "STL-05-2",
        "type": "ADMINISTRATIVE",
        "title": "Steel travels over empty bays",
        "title_ar": "مرور الحديد فوق بواكي خالية",
        "description": "Bolting and decking crews come down or move two bays away before the load passes.",
        "description_ar": "ينزل عمال الربط والصاج أو يبتعدون باكيتين قبل مرور الحمل."
      },
      {
        "code": "STL-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Connectors wait until the beam hangs still",
        "title_ar": "عمال توصيل الكمرات ينتظرون حتى تسكن الكمرة",
        "description": "They touch it when it is at chest height or lower and no longer turning.",
        "description_ar": "يلمسونها عندما تصبح عند مستوى الصدر أو أقل وتتوقف عن الدوران."
      }
    ]
  },
  {
    "code": "STL-06",
    "severity": 5,
    "title": "Fall through the deck",
    "title_ar": "السقوط من خلال الصاج",
    "description": "Loose sheets slide off the joists, and openings cut too early are hidden by the next sheet.",
    "description_ar": "الألواح غير المثبتة تنزلق عن الكمرات، والفتحات المقصوصة مبكرًا يخفيها اللوح التالي.",
    "controls": [
      {
        "code": "STL-06-1",
        "type": "ENGINEERING",
        "title": "Fix deck sheets as you lay them",
        "title_ar": "ثبّت ألواح الصاج أثناء فرشها",
        "description": "Tack each one before anybody steps on it, and lay toward the supported side.",
        "description_ar": "ثبّت كل لوح مبدئيًا قبل أن يدوس عليه أحد، وافرش نحو الجهة المسنودة."
      },
      {
        "code": "STL-06-2",
        "type": "ENGINEERING",
        "title": "Cut deck openings only when they are needed",
        "title_ar": "لا تقص فتحات الصاج إلا وقت الحاجة",
        "description": "Until the duct or pipe is there the deck runs through. After cutting, cover or rail the hole at once.",
        "description_ar": "يبقى الصاج كاملًا حتى يصل المجرى أو الماسورة. وبعد القص غطِّ الفتحة أو سوّرها فورًا."
      },
      {
        "code": "STL-06-3",
        "type": "ADMINISTRATIVE",
        "title": "Only the deck crew at the leading edge",
        "title_ar": "طاقم الصاج وحده عند الحافة المتقدمة",
        "description": "A rope 2 m back keeps the others out, and a foreman counts who is inside.",
        "description_ar": "حبل على بُعد مترين يمنع الآخرين، والملاحظ يعرف عدد من بالداخل."
      }
    ]
  },
  {
    "code": "STL-07",
    "severity": 5,
    "title": "Bolts and spanners fall",
    "title_ar": "سقوط المسامير والمفاتيح",
    "description": "Every level below is a target while people bolt up above.",
    "description_ar": "كل دور في الأسفل هدف ما دام الربط جاريًا فوقه.",
    "controls": [
      {
        "code": "STL-07-1",
        "type": "ENGINEERING",
        "title": "Bolt bags and tied spanners",
        "title_ar": "شنط مسامير ومفاتيح مربوطة",
        "description": "Pins, reamers and impact wrenches hang on lanyards made for their weight.",
        "description_ar": "البنوز والموسعات ومفاتيح الدق معلقة بأربطة تتحمل وزنها."
      },
      {
        "code": "STL-07-2",
        "type": "ENGINEERING",
        "title": "Net or deck at most two floors below",
        "title_ar": "شبكة أو صاج على دورين تحت العمل",
        "description": "It catches what falls, and people too.",
        "description_ar": "يوقف ما يسقط، والناس أيضًا."
      },
      {
        "code": "STL-07-3",
        "type": "ADMINISTRATIVE",
        "title": "No other trade below the bolting crew",
        "title_ar": "لا أعمال أخرى تحت طاقم الربط",
        "description": "Close the bays below on the daily plan, and check that they are empty before bolting starts.",
        "description_ar": "أغلق البواكي السفلية في خطة اليوم، وتأكد من خلوها قبل بدء الربط."
      }
    ]
  },
  {
    "code": "STL-08",
    "severity": 4,
    "title": "Fingers sheared in the joint",
    "title_ar": "بتر الأصابع في الوصلة",
    "description": "Holes slip past each other with the weight of the whole beam, and a fingertip is gone.",
    "description_ar": "الثقوب تنزلق بوزن الكمرة كاملة فتقطع طرف الإصبع.",
    "controls": [
      {
        "code": "STL-08-1",
        "type": "ENGINEERING",
        "title": "Line up holes with a drift pin",
        "title_ar": "اضبط الثقوب بالزنبة",
        "description": "The spud wrench or pin goes into the hole. Fingers never do.",
        "description_ar": "المفتاح المدبب أو الزنبة يدخل في الثقب، والإصبع لا يدخل أبدًا."
      },
      {
        "code": "STL-08-2",
        "type": "ADMINISTRATIVE",
        "title": "Only the connector signals the crane",
        "title_ar": "عامل توصيل الكمرات وحده يشير للونش",
        "description": "The operator moves when both connectors have shown free hands.",
        "description_ar": "يتحرك السائق بعد أن يُظهر عاملا توصيل الكمرات أيديهما خالية."
      },
      {
        "code": "STL-08-3",
        "type": "ADMINISTRATIVE",
        "title": "Landing timbers under bundles",
        "title_ar": "عوارض خشب تحت الربطات",
        "description": "Set them before the load arrives, and stay beside it, not between it and the stack.",
        "description_ar": "ضعها قبل وصول الحمل، وقف بجانبه وليس بينه وبين الرصة."
      }
    ]
  },
  {
    "code": "STL-09",
    "severity": 5,
    "title": "Wind, rain or dew on the steel",
    "title_ar": "ريح أو مطر أو ندى على الحديد",
    "description": "Painted flanges are like ice in the morning dew, and long beams pull the crane sideways in gusts.",
    "description_ar": "الشفة المدهونة كالجليد مع ندى الصباح، والكمرات الطويلة تسحب الونش جانبًا مع الهبّات.",
    "controls": [
      {
        "code": "STL-09-1",
        "type": "ADMINISTRATIVE",
        "title": "Nobody on the steel until it is dry",
        "title_ar": "لا أحد على الحديد حتى يجف",
        "description": "Send the crew up late on dew mornings and start with ground work.",
        "description_ar": "أخّر صعود الطاقم في أيام الندى وابدأ بأعمال الأرض."
      },
      {
        "code": "STL-09-2",
        "type": "ADMINISTRATIVE",
        "title": "Stop lifting at the crane's wind limit",
        "title_ar": "أوقف الرفع عند حد الريح للونش",
        "description": "Use the lower limit for deck bundles and long frames, measured at the boom tip.",
        "description_ar": "خذ الحد الأقل لربطات الصاج والإطارات الطويلة، مقيسًا عند رأس الذراع."
      },
      {
        "code": "STL-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Brace today if more than 10 m/s is forecast",
        "title_ar": "ثبّت اليوم إذا توقعت ريحًا فوق 10 م/ث",
        "description": "Spend the last hours on bracing and tying bundles, and lift nothing new.",
        "description_ar": "خصص آخر الساعات للتثبيت وربط الربطات، ولا ترفع شيئًا جديدًا."
      }
    ]
  }
]$$);
