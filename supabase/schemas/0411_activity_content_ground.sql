-- Digging, and working beside lines and pipes.

select private.add_hazards('EXCAVATION', $$[
  {
    "code": "EXC-01",
    "severity": 5,
    "title": "Trench wall collapse",
    "title_ar": "انهيار جوانب الخندق",
    "description": "Soil gives no warning. A person buried to the chest stops breathing within minutes, and a second fall often follows the first.",
    "description_ar": "التربة تنهار دون إنذار. من تغطيه حتى صدره يختنق خلال دقائق، وكثيرًا ما يتبع الانهيار الأول انهيار ثانٍ.",
    "controls": [
      {
        "code": "EXC-01-1",
        "type": "ELIMINATION",
        "title": "Do the job from the surface",
        "title_ar": "نفّذ العمل من سطح الأرض",
        "description": "Join pipes above ground, lower them in one length and compact with a remote roller, so that nobody goes down.",
        "description_ar": "اجمع المواسير فوق الأرض وأنزلها قطعة واحدة، وادمك بهراس يعمل عن بُعد، حتى لا ينزل أحد إلى الخندق."
      },
      {
        "code": "EXC-01-2",
        "type": "ENGINEERING",
        "title": "Box, shore or slope before anyone goes in",
        "title_ar": "دعّم الجوانب أو ميّلها قبل نزول أحد",
        "description": "From the depth limit for this work, and earlier in poor ground. Loose soil (type C) slopes one and a half times as far out as it goes down.",
        "description_ar": "من حد العمق المقرر لهذا العمل، وقبله في التربة الضعيفة. التربة المفككة (النوع ج) تُميَّل أفقيًا مرة ونصفًا قدر العمق."
      },
      {
        "code": "EXC-01-3",
        "type": "ENGINEERING",
        "title": "Engineer's design from 6.1 m deep",
        "title_ar": "تصميم مهندس من عمق 6.1 م",
        "description": "The support is built as drawn by a registered engineer. The drawing is on site before digging passes that depth.",
        "description_ar": "تُنفذ الدعامات حسب رسم مهندس مسجل، ويكون الرسم في الموقع قبل أن يتجاوز الحفر هذا العمق."
      },
      {
        "code": "EXC-01-4",
        "type": "ADMINISTRATIVE",
        "title": "Check the sides before every shift",
        "title_ar": "افحص الجوانب قبل كل وردية",
        "description": "A competent person looks again after rain, vibration or a break. Cracks along the edge or bulging sides: everybody out.",
        "description_ar": "يعيد الشخص المختص الفحص بعد المطر أو الاهتزاز أو التوقف. شروخ بجوار الحافة أو انتفاخ في الجوانب: يخرج الجميع فورًا."
      },
      {
        "code": "EXC-01-5",
        "type": "ADMINISTRATIVE",
        "title": "Nobody jumps in after a collapse",
        "title_ar": "لا يقفز أحد إلى الخندق بعد الانهيار",
        "description": "Stop the machines, clear the edge, call rescue and count heads. Free people by hand, and only from behind a supported side.",
        "description_ar": "أوقف المعدات وأخلِ الحافة واطلب الإنقاذ وعُدّ الأفراد. الحفر لإخراج المدفون باليد فقط، ومن خلف جانب مدعّم."
      }
    ]
  },
  {
    "code": "EXC-02",
    "severity": 5,
    "title": "Water in the trench",
    "title_ar": "المياه في الخندق",
    "description": "Rain, groundwater or a leaking pipe softens the foot of the sides, and they slide in without a crack showing above.",
    "description_ar": "المطر أو المياه الجوفية أو ماسورة تسرّب تُليّن أسفل الجوانب، فتنزلق دون أن يظهر شرخ في الأعلى.",
    "controls": [
      {
        "code": "EXC-02-1",
        "type": "ENGINEERING",
        "title": "Keep surface water out of the trench",
        "title_ar": "أبعد المياه السطحية عن الخندق",
        "description": "Build a small bank or ditch uphill of the trench before the rain, and keep pump hoses from draining back to the edge.",
        "description_ar": "اعمل ساترًا ترابيًا أو قناة في الجهة الأعلى قبل المطر، ولا تترك خراطيم المضخات تصرّف عند الحافة."
      },
      {
        "code": "EXC-02-2",
        "type": "ENGINEERING",
        "title": "Pump the trench dry before anyone enters",
        "title_ar": "اسحب مياه الخندق قبل نزول أي شخص",
        "description": "Keep a pump running and watched while people are below, with a spare ready to start.",
        "description_ar": "تبقى المضخة شغالة وعليها من يراقبها ما دام في الخندق أحد، ومعها مضخة احتياطية جاهزة."
      },
      {
        "code": "EXC-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Water in, people out",
        "title_ar": "دخلت المياه، خرج الناس",
        "description": "Leave as soon as water gathers. Nobody goes back until the competent person has checked the sides and the support again.",
        "description_ar": "اخرجوا فور تجمع المياه، ولا يعود أحد حتى يفحص الشخص المختص الجوانب والدعامات من جديد."
      }
    ]
  },
  {
    "code": "EXC-03",
    "severity": 5,
    "title": "Spoil or machines loading the edge",
    "title_ar": "أحمال على حافة الحفر",
    "description": "Spoil, pipes and trucks push the side in, or roll down onto the people working below.",
    "description_ar": "ناتج الحفر والمواسير والشاحنات تضغط على الجانب فينهار، أو تتدحرج على من يعمل في الأسفل.",
    "controls": [
      {
        "code": "EXC-03-1",
        "type": "ENGINEERING",
        "title": "Spoil stays back from the edge",
        "title_ar": "ناتج الحفر بعيد عن الحافة",
        "description": "Mark the distance set for this work, from the edge to the foot of the heap. Pipes and blocks stay behind the same line.",
        "description_ar": "علّم المسافة المقررة لهذا العمل، من الحافة إلى أسفل الكومة. المواسير والطوب خلف الخط نفسه."
      },
      {
        "code": "EXC-03-2",
        "type": "ENGINEERING",
        "title": "Stop blocks where trucks tip",
        "title_ar": "مصدّات عند موضع تفريغ الشاحنات",
        "description": "Fix a heavy timber or concrete stop well back from the edge. A signaller's arm does not hold a truck.",
        "description_ar": "ثبّت كتلة خشب أو خرسانة ثقيلة بعيدًا عن الحافة. إشارة اليد لا توقف شاحنة."
      },
      {
        "code": "EXC-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Trucks and cranes back by the trench depth",
        "title_ar": "الشاحنات والأوناش تبتعد بقدر عمق الخندق",
        "description": "A 3 m trench keeps them 3 m away, unless the engineer designed the support for their weight.",
        "description_ar": "خندق عمقه 3 م يبعدها 3 م، إلا إذا صمم المهندس الدعامات لتحمل وزنها."
      }
    ]
  },
  {
    "code": "EXC-04",
    "severity": 5,
    "title": "Hit by the excavator",
    "title_ar": "ضربة الحفار",
    "description": "The bucket or the counterweight strikes somebody whom the operator cannot see, often the signaller.",
    "description_ar": "الجردل أو الثقل الخلفي يضرب شخصًا لا يراه السائق، وكثيرًا ما يكون عامل الإشارة نفسه.",
    "controls": [
      {
        "code": "EXC-04-1",
        "type": "ENGINEERING",
        "title": "Fence off the excavator's full swing",
        "title_ar": "سوّر دائرة دوران الحفار كاملة",
        "description": "Barriers stand outside the reach of the bucket and of the counterweight, with one way in.",
        "description_ar": "توضع الحواجز خارج مدى الجردل والثقل الخلفي، ولها مدخل واحد."
      },
      {
        "code": "EXC-04-2",
        "type": "ADMINISTRATIVE",
        "title": "Bucket down before anyone comes near",
        "title_ar": "الجردل على الأرض قبل أن يقترب أحد",
        "description": "Wait until the operator sees you, rests the bucket on the ground and lets go of the levers.",
        "description_ar": "انتظر حتى يراك السائق ويُنزل الجردل على الأرض ويرفع يديه عن الأذرع."
      },
      {
        "code": "EXC-04-3",
        "type": "ADMINISTRATIVE",
        "title": "Nobody in the trench under the bucket",
        "title_ar": "لا أحد في الخندق تحت الجردل",
        "description": "People below move out of reach, or come up, each time the machine digs or lowers something.",
        "description_ar": "يبتعد من في الأسفل عن مدى الحفار، أو يصعدون، كلما حفر أو أنزل شيئًا."
      }
    ]
  },
  {
    "code": "EXC-05",
    "severity": 5,
    "title": "Hitting a buried cable or pipe",
    "title_ar": "إصابة كابل أو ماسورة مدفونة",
    "description": "One tooth of the bucket is enough for an electric arc or a gas fire. Drawings are often a metre wrong.",
    "description_ar": "سن واحدة من الجردل تكفي لشرارة قاتلة أو حريق غاز، والرسومات كثيرًا ما تخطئ بمتر كامل.",
    "controls": [
      {
        "code": "EXC-05-1",
        "type": "ELIMINATION",
        "title": "Buried lines switched off by their owner",
        "title_ar": "اطلب من المالك فصل الخطوط المدفونة",
        "description": "Ask for the cable or gas main to be cut off for the hours in which you dig beside it, and get the confirmation in writing.",
        "description_ar": "اطلب فصل الكابل أو خط الغاز خلال ساعات الحفر بجواره، واحصل على التأكيد مكتوبًا."
      },
      {
        "code": "EXC-05-2",
        "type": "ENGINEERING",
        "title": "Find buried lines with trial holes by hand",
        "title_ar": "اكشف الخطوط المدفونة بحفر يدوية",
        "description": "Expose each marked line at the points where you will cross it. No machine and no pick within 0.5 m of it.",
        "description_ar": "اكشف كل خط معلَّم عند نقاط التقاطع، ولا حفار ولا معول على مسافة أقل من 0.5 م منه."
      },
      {
        "code": "EXC-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Locate and mark buried lines before digging",
        "title_ar": "حدّد الخطوط المدفونة وعلّمها قبل الحفر",
        "description": "Use the owners' drawings and a cable detector, paint the lines, and walk them with the operator.",
        "description_ar": "استعمل رسومات الجهات المالكة وجهاز كشف الكابلات، وارسم المسارات بالبوية، ومرّ عليها مع سائق الحفار."
      }
    ]
  },
  {
    "code": "EXC-06",
    "severity": 5,
    "title": "Bad air at the bottom",
    "title_ar": "هواء فاسد في القاع",
    "description": "Exhaust, sewer gas and fuel vapour sink into the trench. People faint without smelling anything.",
    "description_ar": "عادم المحركات وغاز الصرف وأبخرة الوقود تنزل إلى القاع، فيُغمى على الناس دون أن يشموا شيئًا.",
    "controls": [
      {
        "code": "EXC-06-1",
        "type": "ELIMINATION",
        "title": "Engines stay away from the edge",
        "title_ar": "أبعد المحركات عن الحافة",
        "description": "Put pumps, generators and idling trucks where the wind carries the exhaust away, and never lower a petrol engine into the trench.",
        "description_ar": "ضع المضخات والمولدات والشاحنات حيث تُبعد الريح عادمها عن الخندق، ولا تُنزل محرك بنزين إليه أبدًا."
      },
      {
        "code": "EXC-06-2",
        "type": "ENGINEERING",
        "title": "Blow fresh air to the bottom of the trench",
        "title_ar": "ادفع هواءً نقيًا إلى قاع الخندق",
        "description": "Run a blower with its hose down to the work whenever a reading was bad or an engine must stay near.",
        "description_ar": "شغّل مروحة خرطومها عند مكان العمل كلما ساءت قراءة أو لزم بقاء محرك قريب."
      },
      {
        "code": "EXC-06-3",
        "type": "ADMINISTRATIVE",
        "title": "Test the air before anyone goes down",
        "title_ar": "اختبر الهواء قبل نزول أي شخص",
        "description": "Near sewers, landfill or fuel, before entry and through the shift. The meter is set to the limits for oxygen and gas: when it sounds, everybody leaves.",
        "description_ar": "قرب الصرف أو الردم القديم أو الوقود، قبل النزول وخلال الوردية. الجهاز مضبوط على حدود الأكسجين والغاز: إذا أنذر يخرج الجميع."
      },
      {
        "code": "EXC-06-4",
        "type": "ADMINISTRATIVE",
        "title": "Lifeline and winch where air can turn bad",
        "title_ar": "حبل إنقاذ وونش حيث قد يفسد الهواء",
        "description": "Each person wears a harness on a line that can be winched up. Nobody climbs down after someone who fainted.",
        "description_ar": "يلبس كل شخص حزامًا بحبل يمكن سحبه بالونش، ولا ينزل أحد وراء من أُغمي عليه."
      }
    ]
  },
  {
    "code": "EXC-07",
    "severity": 5,
    "title": "Falling into the excavation",
    "title_ar": "السقوط في الحفرة",
    "description": "People walk into open trenches at night, at crossings and where a barrier was moved for a delivery.",
    "description_ar": "يسقط الناس في الحفر المفتوحة ليلًا، وعند المعابر، وحيث أُزيح الحاجز لإدخال مواد.",
    "controls": [
      {
        "code": "EXC-07-1",
        "type": "ELIMINATION",
        "title": "Backfill as you go",
        "title_ar": "اردم أولًا بأول",
        "description": "Open only the length that you can lay today, and close it before the shift leaves.",
        "description_ar": "افتح الطول الذي ستنجزه اليوم فقط، واردمه قبل انصراف الوردية."
      },
      {
        "code": "EXC-07-2",
        "type": "ENGINEERING",
        "title": "Solid barriers around every opening",
        "title_ar": "حواجز صلبة حول كل حفرة",
        "description": "Tape stops nobody. Set rigid barriers back from the edge and put them back before a delivery truck leaves.",
        "description_ar": "الشريط لا يوقف أحدًا. ضع حواجز صلبة بعيدًا عن الحافة، وأعدها إلى مكانها قبل أن تغادر شاحنة التوريد."
      },
      {
        "code": "EXC-07-3",
        "type": "ENGINEERING",
        "title": "Crossings with handrails over the trench",
        "title_ar": "معابر بدرابزين فوق الخندق",
        "description": "People cross only on a proper walkway with rails on both sides, never on a plank or a pipe.",
        "description_ar": "العبور على ممشى مثبت له درابزين من الجانبين، وليس على لوح خشب أو ماسورة."
      },
      {
        "code": "EXC-07-4",
        "type": "ADMINISTRATIVE",
        "title": "Lamps on the barriers at night",
        "title_ar": "إضاءة على الحواجز ليلًا",
        "description": "Check at sunset that every corner is lit and that the road side has warning lamps.",
        "description_ar": "تأكد عند الغروب أن كل ركن مضاء وأن جهة الطريق عليها لمبات تحذير."
      }
    ]
  },
  {
    "code": "EXC-08",
    "severity": 5,
    "title": "No quick way out",
    "title_ar": "لا مخرج سريع من الخندق",
    "description": "When the side moves or water comes, people who must run for the ladder do not reach it.",
    "description_ar": "حين يتحرك الجانب أو تدخل المياه، لا يلحق بالسلم من كان بعيدًا عنه.",
    "controls": [
      {
        "code": "EXC-08-1",
        "type": "ENGINEERING",
        "title": "A ladder within reach of everyone",
        "title_ar": "سلم قريب من كل عامل",
        "description": "Inside the supported part, never further away than the limit for this work. Move it along as the work moves.",
        "description_ar": "داخل الجزء المدعّم، وعلى مسافة لا تتجاوز الحد المقرر لهذا العمل. انقله كلما تقدم العمل."
      },
      {
        "code": "EXC-08-2",
        "type": "ADMINISTRATIVE",
        "title": "A watcher at the top of the trench",
        "title_ar": "مراقب فوق حافة الخندق",
        "description": "The watcher stays while anyone is below, looks at sides and sky, and has a horn or radio to call everybody out.",
        "description_ar": "لا يغادر ما دام في الأسفل أحد، يراقب الجوانب والجو، ومعه بوق أو لاسلكي لإخراج الجميع."
      },
      {
        "code": "EXC-08-3",
        "type": "ADMINISTRATIVE",
        "title": "No rides in the bucket",
        "title_ar": "ممنوع الركوب في الجردل",
        "description": "Nobody climbs the struts or is lifted by the machine, going in or coming out.",
        "description_ar": "لا يتسلق أحد الدعامات ولا يرفعه الحفار، لا في النزول ولا في الصعود."
      }
    ]
  },
  {
    "code": "EXC-09",
    "severity": 5,
    "title": "Neighbouring wall, pole or road gives way",
    "title_ar": "سقوط جدار أو عمود أو طريق مجاور",
    "description": "Digging beside a foundation takes away what holds it up, and the structure falls into the trench.",
    "description_ar": "الحفر بجوار أساس يسحب ما يسنده، فيسقط المنشأ داخل الخندق.",
    "controls": [
      {
        "code": "EXC-09-1",
        "type": "ENGINEERING",
        "title": "Prop neighbouring structures before digging",
        "title_ar": "اسند المنشآت المجاورة قبل الحفر",
        "description": "Underpin or prop walls, poles and kerbs as the engineer says, and dig in short alternate lengths.",
        "description_ar": "ادعم الجدران والأعمدة والأرصفة كما يحدد المهندس، واحفر أطوالًا قصيرة بالتبادل."
      },
      {
        "code": "EXC-09-2",
        "type": "ADMINISTRATIVE",
        "title": "No digging below footings without an engineer",
        "title_ar": "لا حفر تحت منسوب الأساسات دون موافقة مهندس",
        "description": "Stop when the trench reaches the level of a footing nearby, until the engineer has approved the next step.",
        "description_ar": "توقف عندما يصل الحفر إلى منسوب قاعدة مجاورة، حتى يوافق المهندس على الخطوة التالية."
      },
      {
        "code": "EXC-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Check neighbours daily for cracks and tilt",
        "title_ar": "راقب شروخ المباني المجاورة وميلها يوميًا",
        "description": "Mark each crack with a date. If it has grown, clear the trench and the building side.",
        "description_ar": "علّم كل شرخ وبجانبه التاريخ، فإذا زاد فأخلِ الخندق وجهة المبنى."
      }
    ]
  },
  {
    "code": "EXC-10",
    "severity": 5,
    "title": "Pipe or load falling into the trench",
    "title_ar": "سقوط ماسورة أو حمل في الخندق",
    "description": "A pipe on the hook, a loose stone or a tool from the edge hits people who have nowhere to step aside.",
    "description_ar": "ماسورة معلقة أو حجر مفكك أو عدة من الحافة تسقط على من لا يجد مكانًا يبتعد إليه.",
    "controls": [
      {
        "code": "EXC-10-1",
        "type": "ENGINEERING",
        "title": "Trench box half a metre above the edge",
        "title_ar": "صندوق الخندق أعلى من الحافة بنصف متر",
        "description": "It stops the stones and tools that roll in.",
        "description_ar": "يوقف الأحجار والأدوات التي تتدحرج نحو الخندق."
      },
      {
        "code": "EXC-10-2",
        "type": "ADMINISTRATIVE",
        "title": "Clear the trench for every lift",
        "title_ar": "أخلِ الخندق مع كل إنزال",
        "description": "People come back to guide the pipe only when it hangs less than 0.5 m above its bed.",
        "description_ar": "يعود العمال لتوجيه الماسورة فقط عندما تصبح على أقل من 0.5 م من مكانها."
      },
      {
        "code": "EXC-10-3",
        "type": "PPE",
        "title": "Helmets with the chin strap closed",
        "title_ar": "خوذة ورباط الذقن مغلق",
        "description": "People bend all day in a trench, and a loose helmet is on the ground when the stone comes.",
        "description_ar": "العامل منحنٍ طول اليوم، والخوذة غير المربوطة تكون على الأرض حين يسقط الحجر."
      }
    ]
  }
]$$);

select private.add_hazards('POWER_LINES_UTILITIES', $$[
  {
    "code": "PWR-01",
    "severity": 5,
    "title": "Machine touches an overhead line",
    "title_ar": "ملامسة معدة لخط كهرباء هوائي",
    "description": "Cranes, pumps, diggers and raised truck bodies need not even touch: the current jumps the last part of the gap.",
    "description_ar": "الأوناش والمضخات والحفارات وصناديق القلابات لا يلزم أن تلمس الخط: التيار يقفز المسافة الأخيرة.",
    "controls": [
      {
        "code": "PWR-01-1",
        "type": "ELIMINATION",
        "title": "Have the line dead and earthed",
        "title_ar": "افصل الخط وأرّضه",
        "description": "The owner confirms it in writing and you see the earths hanging. Until then the line is live.",
        "description_ar": "يؤكد المالك ذلك كتابةً وترى بعينك كابلات التأريض مركبة. قبل ذلك اعتبر الخط مكهربًا."
      },
      {
        "code": "PWR-01-2",
        "type": "SUBSTITUTION",
        "title": "Use a machine that cannot reach the line",
        "title_ar": "اختر معدة لا يصل ذراعها إلى الخط",
        "description": "With the boom fully out it stays outside the planning distance for the voltage of this line.",
        "description_ar": "تبقى والذراع ممدود بالكامل خارج مسافة التخطيط المقررة لجهد هذا الخط."
      },
      {
        "code": "PWR-01-3",
        "type": "ENGINEERING",
        "title": "Height gates and a locked boom limit",
        "title_ar": "بوابات ارتفاع ومحدد لحركة الذراع",
        "description": "Set height gates on both sides of the crossing and lock the swing or height limiter before work.",
        "description_ar": "ركّب بوابات ارتفاع على جانبي المعبر، واضبط محدد الدوران أو الارتفاع وثبّته بقفل قبل العمل."
      },
      {
        "code": "PWR-01-4",
        "type": "ADMINISTRATIVE",
        "title": "A spotter who watches only the clearance",
        "title_ar": "مراقب لا عمل له إلا مسافة الأمان",
        "description": "The spotter stops the machine 3.1 m from a line of up to 50 kV and 4.6 m from one of up to 200 kV. Ask the owner for higher voltages.",
        "description_ar": "يوقف المعدة على بُعد 3.1 م من خط حتى 50 كيلوفولت، و4.6 م من خط حتى 200 كيلوفولت. للجهد الأعلى اسأل مالك الخط."
      }
    ]
  },
  {
    "code": "PWR-02",
    "severity": 5,
    "title": "Live machine after a contact",
    "title_ar": "معدة مكهربة بعد الملامسة",
    "description": "The machine, its load and the ground around it are live. The helper who touches the door dies, and so does the driver who steps down.",
    "description_ar": "المعدة وحملها والأرض حولها مكهربة. من يلمس بابها للمساعدة يموت، والسائق الذي ينزل منها كذلك.",
    "controls": [
      {
        "code": "PWR-02-1",
        "type": "ADMINISTRATIVE",
        "title": "Driver stays in the cab of a live machine",
        "title_ar": "السائق يبقى في كابينة المعدة المكهربة",
        "description": "Move the boom away if it will go, warn the others, and wait until the line's owner says that it is dead.",
        "description_ar": "يبعد الذراع إن استطاع ويحذر الآخرين، وينتظر حتى يؤكد مالك الخط فصله."
      },
      {
        "code": "PWR-02-2",
        "type": "ADMINISTRATIVE",
        "title": "Everybody 10 m away from a live machine",
        "title_ar": "الجميع على بُعد 10 أمتار من معدة مكهربة",
        "description": "One person keeps people away, another calls the owner's emergency number, which hangs in the cab.",
        "description_ar": "واحد يمنع الاقتراب، وآخر يتصل برقم طوارئ مالك الخط المعلق في الكابينة."
      },
      {
        "code": "PWR-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Live machine on fire: jump, feet together",
        "title_ar": "حريق في معدة مكهربة: اقفز والقدمان معًا",
        "description": "Never touch machine and ground at once. Land on both feet and shuffle away without lifting them.",
        "description_ar": "لا تلمس المعدة والأرض في وقت واحد. انزل على القدمين معًا وابتعد دون رفعهما عن الأرض."
      }
    ]
  },
  {
    "code": "PWR-03",
    "severity": 5,
    "title": "Pipes, ladders and bars carried under lines",
    "title_ar": "حمل مواسير وسلالم وحديد تحت الخطوط",
    "description": "A 6 m tube stood on end reaches a low line, and the current goes through whoever holds it.",
    "description_ar": "ماسورة طولها 6 م تُنصب واقفة فتصل إلى خط منخفض، ومن يمسكها يمر فيه التيار.",
    "controls": [
      {
        "code": "PWR-03-1",
        "type": "ELIMINATION",
        "title": "Nothing stored or assembled under lines",
        "title_ar": "لا تخزين ولا تجميع تحت الخطوط",
        "description": "Mark the strip with posts and keep stacks, scaffolds and parked trucks out of it.",
        "description_ar": "حدّد الشريط بقوائم، وأبعد عنه الرصات والسقالات والشاحنات الواقفة."
      },
      {
        "code": "PWR-03-2",
        "type": "SUBSTITUTION",
        "title": "Wooden or fibreglass ladders near lines",
        "title_ar": "سلالم خشب أو فيبرجلاس قرب الخطوط",
        "description": "Leave aluminium ladders and metal poles in the store for this job.",
        "description_ar": "اترك سلالم الألومنيوم والأعمدة المعدنية في المخزن لهذا العمل."
      },
      {
        "code": "PWR-03-3",
        "type": "ADMINISTRATIVE",
        "title": "Carry long pieces flat, two people to each",
        "title_ar": "احمل القطع الطويلة أفقيًا وبشخصين",
        "description": "Nobody stands a tube, bar or ladder upright before the spotter has looked up and agreed.",
        "description_ar": "لا ينصب أحد ماسورة أو سيخًا أو سلمًا قبل أن ينظر المراقب إلى أعلى ويوافق."
      }
    ]
  },
  {
    "code": "PWR-04",
    "severity": 5,
    "title": "Line sags or load swings too close",
    "title_ar": "ارتخاء الخط أو تأرجح الحمل نحوه",
    "description": "Lines hang lower in the midday heat and swing in the wind. The load on the hook swings as well.",
    "description_ar": "الخطوط ترتخي في حر الظهر وتتأرجح مع الريح، والحمل المعلق كذلك.",
    "controls": [
      {
        "code": "PWR-04-1",
        "type": "ENGINEERING",
        "title": "Dry, non-conducting tag lines",
        "title_ar": "حبال توجيه جافة وعازلة",
        "description": "Use clean synthetic rope, and change it when it is wet or muddy: then it conducts.",
        "description_ar": "استعمل حبالًا صناعية نظيفة، واستبدلها إذا ابتلت أو اتسخت بالطين لأنها توصل الكهرباء."
      },
      {
        "code": "PWR-04-2",
        "type": "ADMINISTRATIVE",
        "title": "Measure clearance from the line's widest swing",
        "title_ar": "قِس مسافة الأمان من أقصى تأرجح للخط",
        "description": "Ask the owner for sag and swing, and mark the boundary on the ground with flags that the driver sees.",
        "description_ar": "اطلب من المالك مقدار الارتخاء والتأرجح، وعلّم الحد على الأرض برايات يراها السائق."
      },
      {
        "code": "PWR-04-3",
        "type": "ADMINISTRATIVE",
        "title": "No lifting near lines in gusts, fog or dust",
        "title_ar": "لا رفع قرب الخطوط مع الهبّات والضباب والغبار",
        "description": "If the spotter cannot see both line and boom, the machine does not move.",
        "description_ar": "إذا لم ير المراقب الخط والذراع معًا فلا تتحرك المعدة."
      }
    ]
  },
  {
    "code": "PWR-05",
    "severity": 5,
    "title": "Cutting a buried power cable",
    "title_ar": "قطع كابل كهرباء مدفون",
    "description": "The arc burns face and hands before the breaker trips, and the network may switch itself back on.",
    "description_ar": "القوس الكهربائي يحرق الوجه واليدين قبل أن يفصل القاطع، وقد تعيد الشبكة التيار تلقائيًا.",
    "controls": [
      {
        "code": "PWR-05-1",
        "type": "ELIMINATION",
        "title": "Dig beside dead cables only",
        "title_ar": "لا تحفر إلا بجوار كابل مفصول",
        "description": "Agree the hours with the owner, who proves at the cable itself that the right one is dead.",
        "description_ar": "اتفق مع المالك على الساعات، وليُثبت عند الكابل نفسه أن الكابل الصحيح هو المفصول."
      },
      {
        "code": "PWR-05-2",
        "type": "ENGINEERING",
        "title": "Vacuum or spade within 0.5 m of a cable",
        "title_ar": "شفط أو كريك على أقل من 0.5 م من الكابل",
        "description": "Use a spade with an insulated handle, pushed in at a slant from the side. No breaker, pick or bucket.",
        "description_ar": "استعمل كريكًا بيد معزولة وادفعه مائلًا من الجانب، دون كسارة أو معول أو جردل."
      },
      {
        "code": "PWR-05-3",
        "type": "ADMINISTRATIVE",
        "title": "Scan for cables again after every layer",
        "title_ar": "أعد كشف الكابلات بعد كل طبقة",
        "description": "Sweep with power and radio modes before starting and each 0.3 m down. Cables lie above each other.",
        "description_ar": "افحص بوضعي الكهرباء والراديو قبل البدء ثم كل 0.3 م نزولًا، فالكابلات فوق بعضها."
      },
      {
        "code": "PWR-05-4",
        "type": "ADMINISTRATIVE",
        "title": "Struck cable: let go and get away",
        "title_ar": "أصبت كابلًا: اترك ما بيدك وابتعد",
        "description": "A cable that went quiet can come back live. Keep everyone away until the owner has cut it off and earthed it.",
        "description_ar": "الكابل الذي سكت قد يعود إليه التيار. أبعد الجميع حتى يفصله المالك ويؤرضه."
      }
    ]
  },
  {
    "code": "PWR-06",
    "severity": 5,
    "title": "Breaking a gas main",
    "title_ar": "كسر خط غاز",
    "description": "The gas travels through soil and ducts into rooms nearby, and any engine or phone can light it.",
    "description_ar": "الغاز يتسرب عبر التربة والمواسير إلى الغرف القريبة، وأي محرك أو هاتف يكفي لإشعاله.",
    "controls": [
      {
        "code": "PWR-06-1",
        "type": "ELIMINATION",
        "title": "Gas main shut and emptied before the work",
        "title_ar": "أغلق خط الغاز وفرّغه قبل العمل",
        "description": "The gas company closes and empties it before anyone works on the pipe or within 0.5 m of it.",
        "description_ar": "تغلقه شركة الغاز وتفرغه قبل أي عمل على الماسورة أو على أقل من 0.5 م منها."
      },
      {
        "code": "PWR-06-2",
        "type": "ENGINEERING",
        "title": "Keep a gas detector running in the trench",
        "title_ar": "جهاز كشف غاز يعمل داخل الخندق",
        "description": "Set it at the bottom beside the work. At its alarm everybody leaves, engines stop.",
        "description_ar": "ضعه في القاع بجوار العمل. إذا صفّر يخرج الجميع وتتوقف المحركات."
      },
      {
        "code": "PWR-06-3",
        "type": "ADMINISTRATIVE",
        "title": "Gas leak: leave upwind and call",
        "title_ar": "تسرب غاز: اخرج عكس الريح واتصل",
        "description": "Clear the street side and the buildings. Do not close valves or plug the pipe, and do not put out burning gas.",
        "description_ar": "أخلِ جهة الشارع والمباني. لا تغلق محابس ولا تسد الماسورة، ولا تطفئ الغاز المشتعل."
      }
    ]
  },
  {
    "code": "PWR-07",
    "severity": 5,
    "title": "Burst water or sewer main",
    "title_ar": "انفجار خط مياه أو صرف",
    "description": "A large main fills a trench in seconds and washes out the sides with the people in it.",
    "description_ar": "الخط الكبير يملأ الخندق في ثوانٍ ويجرف الجوانب بمن فيه.",
    "controls": [
      {
        "code": "PWR-07-1",
        "type": "ELIMINATION",
        "title": "Take the pressure off the main first",
        "title_ar": "خفّض ضغط الخط أولًا",
        "description": "Have the valves closed and locked by the owner while you dig next to joints, bends or old pipe.",
        "description_ar": "يغلق المالك المحابس ويضع عليها قفله أثناء الحفر بجوار الوصلات والأكواع والمواسير القديمة."
      },
      {
        "code": "PWR-07-2",
        "type": "ENGINEERING",
        "title": "No digging behind thrust blocks",
        "title_ar": "لا حفر خلف كتل تثبيت الأكواع",
        "description": "The concrete behind a bend holds the pipe together. Only a restraint designed by the engineer can replace it.",
        "description_ar": "الخرسانة خلف الكوع هي ما يمنع انفصال الماسورة، ولا يغني عنها إلا تثبيت يصممه المهندس."
      },
      {
        "code": "PWR-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Know the main's shut-off valve and its key",
        "title_ar": "اعرف محبس قطع الخط ومكان مفتاحه",
        "description": "Mark it before the work starts, keep its key on site, and name the person who will close it.",
        "description_ar": "علّمه قبل البدء، واحتفظ بمفتاحه في الموقع، وحدد بالاسم من سيغلقه."
      }
    ]
  },
  {
    "code": "PWR-08",
    "severity": 5,
    "title": "Dead line comes back to life",
    "title_ar": "عودة التيار إلى خط مفصول",
    "description": "A customer's generator, a parallel line or a wrong switch puts voltage on a conductor that was proved dead.",
    "description_ar": "مولد عند مشترك أو خط موازٍ أو مفتاح خاطئ يعيد الجهد إلى موصل ثبت فصله.",
    "controls": [
      {
        "code": "PWR-08-1",
        "type": "ENGINEERING",
        "title": "Earth the line on both sides of the work",
        "title_ar": "أرّض الخط على جانبي العمل",
        "description": "Fit them where the crew can see them, first to earth and then to the line, with an insulated stick.",
        "description_ar": "ركّبها حيث يراها الطاقم: طرف الأرضي أولًا ثم الخط، بعصا عازلة."
      },
      {
        "code": "PWR-08-2",
        "type": "ADMINISTRATIVE",
        "title": "Test the line before every touch",
        "title_ar": "اختبر الخط قبل كل لمسة",
        "description": "Prove the tester on a live source, test the line, prove the tester again. Repeat after each break.",
        "description_ar": "جرّب جهاز الاختبار على مصدر حي، ثم اختبر الخط، ثم جرّب الجهاز ثانية. كرر ذلك بعد كل توقف."
      },
      {
        "code": "PWR-08-3",
        "type": "ADMINISTRATIVE",
        "title": "Line owner's permit held by one person",
        "title_ar": "تصريح مالك الخط في يد شخص واحد",
        "description": "That person gives it back only when all people and earths are off the line.",
        "description_ar": "لا يعيده إلا بعد ابتعاد كل الأفراد عن الخط ورفع التأريض."
      }
    ]
  },
  {
    "code": "PWR-09",
    "severity": 5,
    "title": "Exposed pipes and cables break",
    "title_ar": "انكسار المواسير والكابلات المكشوفة",
    "description": "A cable or pipe left hanging across an open trench tears at its joint, or snaps when somebody steps on it.",
    "description_ar": "الكابل أو الماسورة المعلقة فوق خندق مفتوح تنخلع من وصلتها، أو تنكسر إذا داس عليها أحد.",
    "controls": [
      {
        "code": "PWR-09-1",
        "type": "ENGINEERING",
        "title": "Sling or prop exposed lines at once",
        "title_ar": "علّق الخطوط المكشوفة أو اسندها فورًا",
        "description": "Carry the weight on a beam across the trench with wide straps, never with wire.",
        "description_ar": "حمّل الوزن على كمرة فوق الخندق بأحزمة عريضة، وليس بسلك."
      },
      {
        "code": "PWR-09-2",
        "type": "ENGINEERING",
        "title": "Board over lines that stay exposed",
        "title_ar": "غطِّ الخطوط المكشوفة بألواح",
        "description": "Timber along the line takes the blow of a falling stone or bucket.",
        "description_ar": "ألواح خشب بطول الخط تتلقى ضربة الحجر أو الجردل."
      },
      {
        "code": "PWR-09-3",
        "type": "ADMINISTRATIVE",
        "title": "Nobody steps on exposed pipes or cables",
        "title_ar": "لا يدوس أحد على المواسير والكابلات المكشوفة",
        "description": "Set the ladder away from them and show new people on each shift where they run.",
        "description_ar": "ضع السلم بعيدًا عنها، وعرّف الجدد في كل وردية بمسارها."
      }
    ]
  }
]$$);
