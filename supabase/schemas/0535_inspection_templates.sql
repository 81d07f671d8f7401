-- The checklists that every organisation begins with. An item that is the same on several machines stands here once, and
-- each machine's list keeps this order. What must never fail forbids the use; of such a defect there has to be a picture.

do $$
declare
  v_item record;
  v_template uuid;
begin
  for v_item in
    select * from (select *, row_number() over () as place from (values
      ('MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE LORRY_LOADER', 'Load chart and safe working load are legible at the controls', 'جدول الأحمال وحد الحمل الآمن مقروءان عند موضع التحكم', 'CORRECTIVE_ACTION_REQUIRED'),
      ('OVERHEAD_CRANE CONSTRUCTION_HOIST SUSPENDED_PLATFORM PERSONNEL_BASKET SCISSOR_LIFT BOOM_LIFT FORKLIFT TELEHANDLER', 'Plate with the safe working load is legible', 'لوحة حد الحمل الآمن مقروءة', 'CORRECTIVE_ACTION_REQUIRED'),
      ('MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE LORRY_LOADER OVERHEAD_CRANE CHAIN_HOIST', 'Hook is not opened out or worn, turns freely, and its latch springs back', 'الخطاف غير مفتوح ولا متآكل، ويدور بحرية، ولسان الأمان يرتد إلى مكانه', 'ASSET_USE_BLOCKING'),
      ('MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE OVERHEAD_CRANE CONSTRUCTION_HOIST SUSPENDED_PLATFORM PILING_RIG', 'Wire rope is within its discard limits for broken wires, wear and rust, also at its end and on the drum, and has no kinks', 'حبل الصلب ضمن حدود الاستبعاد من حيث الأسلاك المقطوعة والتآكل والصدأ، بما في ذلك طرفه والجزء الملفوف على الأسطوانة، وليس فيه التواء حاد', 'ASSET_USE_BLOCKING'),
      ('MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE OVERHEAD_CRANE CONSTRUCTION_HOIST CHAIN_HOIST', 'Hoist brake holds a load without slipping', 'فرامل الرفع تمسك الحمل دون انزلاق', 'ASSET_USE_BLOCKING'),
      ('MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE OVERHEAD_CRANE', 'Upper limit switch stops the hook before it touches the boom or the trolley', 'مفتاح نهاية المشوار العلوي يوقف الخطاف قبل ملامسة الذراع أو العربة', 'ASSET_USE_BLOCKING'),
      ('MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE LORRY_LOADER TELEHANDLER', 'Load moment indicator works, and warns and cuts out as it should', 'مبين عزم الحمل يعمل، وينذر ويفصل عند الحد المطلوب', 'ASSET_USE_BLOCKING'),
      ('MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE LORRY_LOADER OVERHEAD_CRANE CONSTRUCTION_HOIST SUSPENDED_PLATFORM SCISSOR_LIFT BOOM_LIFT CONCRETE_PUMP PILING_RIG', 'Controls are marked, and return to neutral when they are released', 'أذرع التحكم عليها بيانات وظائفها، وتعود إلى وضع الحياد عند تركها', 'ASSET_USE_BLOCKING'),
      ('MOBILE_CRANE LORRY_LOADER CONCRETE_PUMP', 'Outriggers extend fully, lock, and have spreader plates', 'الدعامات الجانبية تمتد بالكامل وتثبت، ومعها ألواح لتوزيع الحمل على الأرض', 'ASSET_USE_BLOCKING'),
      ('CRAWLER_CRANE TOWER_CRANE MOBILE_CRANE PILING_RIG CONCRETE_PUMP', 'Boom or mast has no bent, cracked or missing members, and all pins are secured', 'الذراع أو الصاري بلا أجزاء منثنية أو مشروخة أو ناقصة، وكل المسامير مؤمنة', 'ASSET_USE_BLOCKING'),
      ('TOWER_CRANE CONSTRUCTION_HOIST', 'Base, mast and ties show no movement, cracks or loose bolts', 'القاعدة والصاري وأربطة التثبيت بلا حركة أو شروخ أو مسامير مفكوكة', 'ASSET_USE_BLOCKING'),
      ('TOWER_CRANE', 'Crane turns freely with the wind when it is out of use', 'الرافعة تدور بحرية مع الرياح عند عدم استخدامها', 'ASSET_USE_BLOCKING'),
      ('TOWER_CRANE MOBILE_CRANE CRAWLER_CRANE', 'Wind speed indicator works', 'مقياس سرعة الرياح يعمل', 'CORRECTIVE_ACTION_REQUIRED'),
      ('OVERHEAD_CRANE', 'Travel limits and end stops stop the crane and its trolley', 'مفاتيح نهاية المشوار والمصدات توقف الرافعة وعربتها', 'ASSET_USE_BLOCKING'),
      ('CONSTRUCTION_HOIST', 'Gates lock, and the cage does not move while one is open', 'الأبواب تقفل، والكابينة لا تتحرك وأحدها مفتوح', 'ASSET_USE_BLOCKING'),
      ('CONSTRUCTION_HOIST', 'Upper and lower limit switches stop the cage at its end landings', 'مفاتيح نهاية المشوار العلوية والسفلية توقف الكابينة عند آخر محطة', 'ASSET_USE_BLOCKING'),
      ('CONSTRUCTION_HOIST SUSPENDED_PLATFORM', 'Overspeed safety device was tested within its interval', 'جهاز الأمان ضد السرعة الزائدة اختُبر في موعده', 'ASSET_USE_BLOCKING'),
      ('SUSPENDED_PLATFORM', 'Roof beams, counterweights and their locks are complete and in place', 'عوارض السطح وأثقال الموازنة وأقفالها كاملة وفي أماكنها', 'ASSET_USE_BLOCKING'),
      ('SUSPENDED_PLATFORM', 'Each worker has a lifeline that is anchored apart from the platform', 'لكل عامل خط نجاة مثبت في نقطة مستقلة عن المنصة', 'ASSET_USE_BLOCKING'),
      ('PERSONNEL_BASKET', 'Frame, floor, rails and welds have no cracks or bending', 'الهيكل والأرضية والدرابزين واللحامات بلا شروخ أو انثناء', 'ASSET_USE_BLOCKING'),
      ('PERSONNEL_BASKET', 'Gate opens inwards only, and locks', 'الباب يفتح إلى الداخل فقط ويقفل', 'ASSET_USE_BLOCKING'),
      ('PERSONNEL_BASKET', 'Slings and their fittings are undamaged, and are kept for this basket only', 'حبال الرفع ووصلاتها سليمة ومخصصة لهذه السلة وحدها', 'ASSET_USE_BLOCKING'),
      ('CHAIN_HOIST CHAIN_SLING', 'Chain has no stretched, cracked, bent or worn links', 'الجنزير بلا حلقات مستطيلة أو مشروخة أو منثنية أو متآكلة', 'ASSET_USE_BLOCKING'),
      ('CHAIN_SLING WIRE_ROPE_SLING TEXTILE_SLING SHACKLE SPREADER_BEAM CHAIN_HOIST RESCUE_TRIPOD', 'Identification and safe working load are legible', 'الرقم التعريفي وحد الحمل الآمن مقروءان', 'ASSET_USE_BLOCKING'),
      ('CHAIN_SLING WIRE_ROPE_SLING', 'Hooks, rings and fittings are not opened out, cracked or worn, and latches close', 'الخطاطيف والحلقات والوصلات غير مفتوحة ولا مشروخة ولا متآكلة، وألسنة الأمان تغلق', 'ASSET_USE_BLOCKING'),
      ('WIRE_ROPE_SLING', 'Rope is within its discard limits for broken wires and rust, has no kinks or crushing, and its ferrules are sound', 'الحبل ضمن حدود الاستبعاد من حيث الأسلاك المقطوعة والصدأ، وبلا التواء أو هرس، والجلب سليمة', 'ASSET_USE_BLOCKING'),
      ('TEXTILE_SLING HARNESS LANYARD', 'Webbing and stitching have no cuts, burns, chemical damage or pulled threads', 'النسيج والخياطة بلا قطع أو حرق أو أثر كيماويات أو خيوط مسحوبة', 'ASSET_USE_BLOCKING'),
      ('SHACKLE', 'Bow and pin are not bent, worn or cracked, and the pin screws in fully by hand', 'جسم الشاكل ومسماره غير منثنيين ولا متآكلين ولا مشروخين، والمسمار يدخل بالكامل باليد', 'ASSET_USE_BLOCKING'),
      ('SPREADER_BEAM', 'Beam, lugs and welds have no cracks or bending', 'العارضة وآذان الرفع واللحامات بلا شروخ أو انثناء', 'ASSET_USE_BLOCKING'),
      ('SCAFFOLD MOBILE_TOWER', 'Base plates or castors stand on firm, level ground or on sole boards', 'قواعد السقالة أو عجلاتها على أرض ثابتة مستوية أو على ألواح خشبية', 'ASSET_USE_BLOCKING'),
      ('SCAFFOLD MOBILE_TOWER', 'Standards are plumb, and all braces and ties are in place and tight', 'القوائم رأسية، وكل الشكالات وأربطة التثبيت في مكانها ومحكمة', 'ASSET_USE_BLOCKING'),
      ('SCAFFOLD MOBILE_TOWER', 'Platforms are fully boarded, and no board can tip or slide', 'المنصات مغطاة بالكامل، ولا يمكن لأي لوح أن ينقلب أو ينزلق', 'ASSET_USE_BLOCKING'),
      ('SCAFFOLD MOBILE_TOWER SUSPENDED_PLATFORM', 'Guard rails, mid rails and toe boards stand on every open side', 'الدرابزين العلوي والأوسط وألواح القدم موجودة على كل جانب مفتوح', 'ASSET_USE_BLOCKING'),
      ('SCAFFOLD MOBILE_TOWER', 'Access ladder is secured and reaches a metre above the platform', 'سلم الصعود مثبت ويرتفع مترًا فوق المنصة', 'CORRECTIVE_ACTION_REQUIRED'),
      ('SCAFFOLD', 'Tag at the access shows the permitted load and the last inspection', 'البطاقة عند المدخل توضح الحمل المسموح وتاريخ آخر فحص', 'CORRECTIVE_ACTION_REQUIRED'),
      ('MOBILE_TOWER', 'Castors lock, and outriggers are fitted', 'العجلات تقفل، والدعامات الجانبية مركبة', 'ASSET_USE_BLOCKING'),
      ('SCISSOR_LIFT BOOM_LIFT', 'Emergency lowering works from the ground', 'الإنزال في حالات الطوارئ يعمل من الأرض', 'ASSET_USE_BLOCKING'),
      ('SCISSOR_LIFT BOOM_LIFT', 'Emergency stops work on the platform and on the ground', 'أزرار الإيقاف الطارئ تعمل من المنصة ومن الأرض', 'ASSET_USE_BLOCKING'),
      ('SCISSOR_LIFT BOOM_LIFT', 'Guard rails and gate are complete, and the gate closes by itself', 'الدرابزين والباب كاملان، والباب يغلق من نفسه', 'ASSET_USE_BLOCKING'),
      ('SCISSOR_LIFT BOOM_LIFT', 'Tilt alarm and overload cut-out work', 'إنذار الميل وفاصل الحمل الزائد يعملان', 'ASSET_USE_BLOCKING'),
      ('BOOM_LIFT PERSONNEL_BASKET', 'Anchor points for harnesses are sound and marked', 'نقاط تثبيت أحزمة الأمان سليمة وعليها علامات', 'ASSET_USE_BLOCKING'),
      ('LADDER', 'Stiles, rungs and feet are complete, straight and tight, and the feet grip', 'القوائم والدرجات والأقدام كاملة ومستقيمة ومحكمة، والأقدام لا تنزلق', 'ASSET_USE_BLOCKING'),
      ('LADDER', 'Hinges and spreaders of a step ladder are sound and lock', 'مفصلات السلم المزدوج وأذرع تثبيته سليمة وتقفل', 'ASSET_USE_BLOCKING'),
      ('LADDER', 'Metal ladder is marked: not for electrical work', 'السلم المعدني عليه علامة تمنع استخدامه في الأعمال الكهربائية', 'CORRECTIVE_ACTION_REQUIRED'),
      ('HARNESS LANYARD RETRACTABLE_ARRESTER', 'Label is legible, and the manufacturer''s service life has not ended', 'البطاقة مقروءة، والعمر الذي حدده المصنع لم ينتهِ', 'ASSET_USE_BLOCKING'),
      ('HARNESS LANYARD RETRACTABLE_ARRESTER', 'Buckles, rings and connectors are not bent, cracked or rusted, and lock', 'الأبازيم والحلقات والوصلات غير منثنية ولا مشروخة ولا صدئة، وتقفل', 'ASSET_USE_BLOCKING'),
      ('HARNESS LANYARD RETRACTABLE_ARRESTER', 'Fall indicator and energy absorber show that it has not stopped a fall', 'مبين السقوط وممتص الصدمة يدلان على أنه لم يوقف سقوطًا من قبل', 'ASSET_USE_BLOCKING'),
      ('RETRACTABLE_ARRESTER', 'Line runs out and back smoothly, and locks when it is pulled sharply', 'الحبل يخرج ويعود بسلاسة، ويقفل عند شده بسرعة', 'ASSET_USE_BLOCKING'),
      ('LIFELINE', 'Anchors are firm, and no bolt, clamp or weld is loose or cracked', 'نقاط التثبيت ثابتة، ولا يوجد مسمار أو قمطة أو لحام مفكوك أو مشروخ', 'ASSET_USE_BLOCKING'),
      ('LIFELINE', 'Line has no cuts, broken wires, rust or knots, and its tension is right', 'الخط بلا قطع أو أسلاك مقطوعة أو صدأ أو عقد، وشده مضبوط', 'ASSET_USE_BLOCKING'),
      ('LIFELINE', 'Sign shows how many people may use it at once', 'اللافتة توضح عدد من يستخدمونه في وقت واحد', 'CORRECTIVE_ACTION_REQUIRED'),
      ('SAFETY_NET', 'Net has no torn, burnt or cut meshes, and nothing lies in it', 'الشبكة بلا عيون ممزقة أو محروقة أو مقطوعة، ولا شيء بداخلها', 'ASSET_USE_BLOCKING'),
      ('SAFETY_NET', 'Border rope is tied along its whole length, and leaves no gap to the building', 'حبل الحافة مربوط على طوله كله، ولا يترك فجوة بين الشبكة والمبنى', 'ASSET_USE_BLOCKING'),
      ('SAFETY_NET', 'Nothing stands below the net where a fall would stretch it', 'لا شيء تحت الشبكة في المسافة التي تهبط إليها عند السقوط', 'ASSET_USE_BLOCKING'),
      ('SAFETY_NET', 'Yearly test of its mesh is in date', 'الاختبار السنوي لعيون الشبكة سارٍ', 'ASSET_USE_BLOCKING'),
      ('EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER DUMP_TRUCK FORKLIFT TELEHANDLER SITE_VEHICLE FUEL_TANKER MOBILE_CRANE LORRY_LOADER CONCRETE_PUMP', 'Service brake and parking brake hold, on a slope too', 'فرامل التشغيل وفرامل الانتظار توقف المعدة وتثبتها، على المنحدر أيضًا', 'ASSET_USE_BLOCKING'),
      ('EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER DUMP_TRUCK FORKLIFT TELEHANDLER SITE_VEHICLE FUEL_TANKER MOBILE_CRANE LORRY_LOADER CONCRETE_PUMP', 'Steering responds evenly, without excessive play', 'التوجيه يستجيب بانتظام وبلا خلوص زائد', 'ASSET_USE_BLOCKING'),
      ('EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER DUMP_TRUCK FORKLIFT TELEHANDLER SITE_VEHICLE FUEL_TANKER', 'Seat belt is whole and locks', 'حزام المقعد سليم ويقفل', 'ASSET_USE_BLOCKING'),
      ('EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER DUMP_TRUCK FORKLIFT TELEHANDLER FUEL_TANKER MOBILE_CRANE CRAWLER_CRANE LORRY_LOADER CONCRETE_PUMP PILING_RIG', 'Horn, reversing alarm and warning beacon work', 'آلة التنبيه وإنذار الرجوع للخلف والمصباح الدوار تعمل', 'ASSET_USE_BLOCKING'),
      ('EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER DUMP_TRUCK FORKLIFT TELEHANDLER SITE_VEHICLE FUEL_TANKER', 'Mirrors, cameras, windows and lights are clean and whole', 'المرايا والكاميرات والزجاج والأنوار نظيفة وسليمة', 'CORRECTIVE_ACTION_REQUIRED'),
      ('EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER FORKLIFT TELEHANDLER', 'Roll-over or falling-object protection has no cracks, cuts or added holes', 'هيكل الحماية من الانقلاب أو سقوط الأجسام بلا شروخ أو قطع أو ثقوب مضافة', 'ASSET_USE_BLOCKING'),
      ('EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER DUMP_TRUCK FORKLIFT TELEHANDLER MOBILE_CRANE CRAWLER_CRANE LORRY_LOADER SCISSOR_LIFT BOOM_LIFT CONCRETE_PUMP PILING_RIG', 'Hydraulic hoses and cylinders neither leak nor chafe', 'الخراطيم والأسطوانات الهيدروليكية بلا تسريب أو احتكاك', 'CORRECTIVE_ACTION_REQUIRED'),
      ('EXCAVATOR BACKHOE_LOADER', 'Quick hitch is locked, and its safety pin is in place', 'وصلة التغيير السريع مقفلة، ومسمار الأمان في مكانه', 'ASSET_USE_BLOCKING'),
      ('BACKHOE_LOADER WHEEL_LOADER MOTOR_GRADER DUMP_TRUCK FORKLIFT TELEHANDLER SITE_VEHICLE FUEL_TANKER MOBILE_CRANE LORRY_LOADER', 'Tyres have tread, pressure and no cuts, and no wheel nut is missing', 'الإطارات بنقشة وضغط كافيين وبلا قطع، ولا تنقص أي صامولة', 'CORRECTIVE_ACTION_REQUIRED'),
      ('DUMP_TRUCK', 'Body prop holds the raised body for maintenance', 'دعامة الصندوق تثبته مرفوعًا أثناء الصيانة', 'CORRECTIVE_ACTION_REQUIRED'),
      ('FORKLIFT TELEHANDLER', 'Forks are not bent, cracked or worn at the heel, and are locked in place', 'الشوكتان غير منثنيتين ولا مشروختين ولا متآكلتين عند الكعب، ومثبتتان', 'ASSET_USE_BLOCKING'),
      ('FORKLIFT', 'Mast chains are evenly tight and have no cracked links', 'جنازير الصاري مشدودة بالتساوي وبلا حلقات مشروخة', 'ASSET_USE_BLOCKING'),
      ('CONCRETE_PUMP', 'Delivery pipes, clamps and safety pins are whole, and pipe walls thick enough', 'مواسير الضخ والقمط ومسامير الأمان سليمة، وسُمك جدار المواسير كافٍ', 'ASSET_USE_BLOCKING'),
      ('CONCRETE_PUMP', 'Hopper grille is in place, and the agitator stops when it is lifted', 'شبكة القادوس في مكانها، والخلاط يتوقف عند رفعها', 'ASSET_USE_BLOCKING'),
      ('CONCRETE_PUMP', 'End hose is secured, and has no metal end piece', 'الخرطوم الطرفي مؤمن ضد السقوط وليس له طرف معدني', 'ASSET_USE_BLOCKING'),
      ('FUEL_TANKER', 'Tank, valves, hose and nozzle do not leak, and the shut-off valve closes', 'الخزان والصمامات والخرطوم والمسدس بلا تسريب، وصمام القطع يغلق', 'ASSET_USE_BLOCKING'),
      ('FUEL_TANKER', 'Earthing lead is whole, and its clamp makes contact', 'كابل التأريض سليم، ومشبكه يوصل جيدًا', 'ASSET_USE_BLOCKING'),
      ('FUEL_TANKER', 'Two charged fire extinguishers, a spill kit and warning signs are on board', 'على المركبة طفايتا حريق معبأتان وعدة احتواء الانسكاب ولافتات تحذير', 'ASSET_USE_BLOCKING'),
      ('BENCH_GRINDER ANGLE_GRINDER', 'Wheel has no cracks, is in date, and suits the machine''s speed', 'القرص بلا شروخ وصلاحيته سارية ويناسب سرعة الماكينة', 'ASSET_USE_BLOCKING'),
      ('BENCH_GRINDER', 'Tool rest stands no more than 3 mm from the wheel, and the tongue guard no more than 6 mm', 'مسند الشغل لا يبعد عن القرص أكثر من 3 مم، والحاجز العلوي لا يبعد أكثر من 6 مم', 'ASSET_USE_BLOCKING'),
      ('BENCH_GRINDER TABLE_SAW REBAR_MACHINE CONCRETE_MIXER DRILL_PRESS LATHE POWER_PRESS CONVEYOR ANGLE_GRINDER HAND_SAW GENERATOR AIR_COMPRESSOR PILING_RIG', 'Guards cover all moving parts that can be reached, and are firmly fixed', 'الأغطية الواقية تغطي كل جزء متحرك يمكن لمسه، ومثبتة جيدًا', 'ASSET_USE_BLOCKING'),
      ('HAND_SAW', 'Lower guard springs back over the blade by itself', 'الغطاء السفلي يرتد من نفسه ويغطي النصل', 'ASSET_USE_BLOCKING'),
      ('ANGLE_GRINDER', 'Side handle is fitted', 'المقبض الجانبي مركب', 'CORRECTIVE_ACTION_REQUIRED'),
      ('TABLE_SAW', 'Riving knife is fitted and set to the blade', 'السكين الفاصلة مركبة ومضبوطة على النصل', 'ASSET_USE_BLOCKING'),
      ('TABLE_SAW', 'Push stick lies at hand', 'عصا الدفع في متناول اليد', 'CORRECTIVE_ACTION_REQUIRED'),
      ('DRILL_PRESS LATHE', 'Chuck guard is in place, and the chuck key does not stay in the chuck', 'غطاء الظرف في مكانه، ومفتاح الظرف لا يبقى فيه', 'ASSET_USE_BLOCKING'),
      ('POWER_PRESS', 'Two-hand control or light curtain stops the press before a hand reaches the tool', 'التحكم باليدين أو الستارة الضوئية يوقف المكبس قبل أن تصل اليد إلى القالب', 'ASSET_USE_BLOCKING'),
      ('CONVEYOR', 'Pull cord stops the belt from every place along it', 'حبل الإيقاف يوقف السير من أي مكان على طوله', 'ASSET_USE_BLOCKING'),
      ('BENCH_GRINDER TABLE_SAW REBAR_MACHINE CONCRETE_MIXER DRILL_PRESS LATHE POWER_PRESS CONVEYOR GENERATOR AIR_COMPRESSOR MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE LORRY_LOADER OVERHEAD_CRANE CONSTRUCTION_HOIST SUSPENDED_PLATFORM CONCRETE_PUMP PILING_RIG', 'Emergency stop works, and the machine does not start again by itself', 'زر الإيقاف الطارئ يعمل، والماكينة لا تعود إلى العمل من نفسها', 'ASSET_USE_BLOCKING'),
      ('ANGLE_GRINDER POWER_DRILL HAND_SAW', 'Switch springs back to off when it is released', 'المفتاح يعود إلى وضع الإيقاف عند تركه', 'ASSET_USE_BLOCKING'),
      ('NAIL_GUN', 'It fires only while its tip is pressed against the work, and the tip springs back', 'لا يطلق إلا وطرفه مضغوط على الشغل، والطرف يرتد بعدها', 'ASSET_USE_BLOCKING'),
      ('NAIL_GUN AIR_COMPRESSOR', 'Air hoses and couplings are whole, and are secured against whipping', 'خراطيم الهواء ووصلاتها سليمة ومؤمنة ضد الارتداد', 'ASSET_USE_BLOCKING'),
      ('ANGLE_GRINDER POWER_DRILL HAND_SAW BENCH_GRINDER TABLE_SAW REBAR_MACHINE CONCRETE_MIXER DRILL_PRESS LATHE POWER_PRESS CONVEYOR WELDING_MACHINE EXTENSION_LEAD DISTRIBUTION_BOARD LIGHTING_TOWER', 'Cable, plug and casing have no cuts, taped repairs or bare wires', 'الكابل والقابس والغلاف بلا قطع أو إصلاح بالشريط اللاصق أو أسلاك مكشوفة', 'ASSET_USE_BLOCKING'),
      ('GENERATOR DISTRIBUTION_BOARD LIGHTING_TOWER WELDING_MACHINE', 'Earth connection is in place and tight', 'التأريض موصل ومحكم', 'ASSET_USE_BLOCKING'),
      ('EXTENSION_LEAD', 'Earth wire is continuous from plug to socket', 'سلك التأريض موصل من القابس إلى المقبس', 'ASSET_USE_BLOCKING'),
      ('EXTENSION_LEAD', 'Plugs and sockets are rated for outdoor use', 'القوابس والمقابس مخصصة للاستخدام الخارجي', 'CORRECTIVE_ACTION_REQUIRED'),
      ('DISTRIBUTION_BOARD GENERATOR', 'Residual current device trips when its test button is pressed', 'قاطع التسرب الأرضي يفصل عند الضغط على زر الاختبار', 'ASSET_USE_BLOCKING'),
      ('DISTRIBUTION_BOARD', 'No live part can be touched: every cover and blank is in place', 'لا يمكن لمس أي جزء مكهرب: كل الأغطية والسدادات في أماكنها', 'ASSET_USE_BLOCKING'),
      ('DISTRIBUTION_BOARD', 'Door locks, and circuits are labelled', 'الباب يقفل، والدوائر عليها بيانات', 'CORRECTIVE_ACTION_REQUIRED'),
      ('LIGHTING_TOWER', 'Mast locks when it is raised, and its outriggers hold it level', 'الصاري يثبت عند رفعه، والدعامات تبقيه مستويًا', 'ASSET_USE_BLOCKING'),
      ('GENERATOR AIR_COMPRESSOR LIGHTING_TOWER', 'Exhaust gases escape into the open, away from where people work', 'غازات العادم تخرج إلى الهواء الطلق بعيدًا عن أماكن العمل', 'ASSET_USE_BLOCKING'),
      ('GENERATOR AIR_COMPRESSOR LIGHTING_TOWER', 'Neither fuel nor oil leaks', 'لا يوجد تسريب وقود أو زيت', 'CORRECTIVE_ACTION_REQUIRED'),
      ('WELDING_MACHINE', 'Electrode holder and return clamp are insulated and whole', 'ماسك الإلكترود وقمطة الراجع معزولان وسليمان', 'ASSET_USE_BLOCKING'),
      ('AIR_COMPRESSOR PRESSURE_VESSEL BOILER', 'Safety valve is sealed, and its test is in date', 'صمام الأمان مختوم، واختباره سارٍ', 'ASSET_USE_BLOCKING'),
      ('AIR_COMPRESSOR PRESSURE_VESSEL BOILER', 'Pressure gauge works and shows the highest permitted pressure', 'مقياس الضغط يعمل وعليه علامة أقصى ضغط مسموح', 'ASSET_USE_BLOCKING'),
      ('PRESSURE_VESSEL AIR_COMPRESSOR BOILER', 'Vessel has no leaks, dents, cracks or deep rust', 'الوعاء بلا تسريب أو انبعاج أو شروخ أو صدأ عميق', 'ASSET_USE_BLOCKING'),
      ('PRESSURE_VESSEL AIR_COMPRESSOR', 'Condensate drain runs clear', 'مصرف المياه المتكثفة سالك', 'CORRECTIVE_ACTION_REQUIRED'),
      ('BOILER', 'Gauge glass shows the water level, and the low-water cut-out works', 'زجاجة البيان توضح منسوب المياه، وفاصل انخفاض المنسوب يعمل', 'ASSET_USE_BLOCKING'),
      ('GAS_CUTTING_SET', 'Flashback arresters are fitted on both gases and are in date', 'مانعات ارتداد اللهب مركبة على الغازين وصلاحيتها سارية', 'ASSET_USE_BLOCKING'),
      ('GAS_CUTTING_SET', 'Hoses, regulators and connections do not leak in the soap test', 'الخراطيم والمنظمات والوصلات بلا تسريب في اختبار الصابون', 'ASSET_USE_BLOCKING'),
      ('GAS_CUTTING_SET', 'Cylinders stand upright and are chained', 'الأسطوانات قائمة ومربوطة بسلسلة', 'ASSET_USE_BLOCKING'),
      ('FIRE_EXTINGUISHER', 'Pressure gauge stands in the green; one without a gauge has its full weight', 'مؤشر الضغط في المنطقة الخضراء، والطفاية التي بلا مؤشر وزنها كامل', 'ASSET_USE_BLOCKING'),
      ('FIRE_EXTINGUISHER', 'Pin and seal are in place, and hose and horn are clear', 'مسمار الأمان والختم في مكانهما، والخرطوم والبوق سالكان', 'ASSET_USE_BLOCKING'),
      ('FIRE_EXTINGUISHER', 'Yearly service is in date', 'الصيانة السنوية سارية', 'CORRECTIVE_ACTION_REQUIRED'),
      ('FIRE_EXTINGUISHER FIRE_HOSE_REEL FIRST_AID_KIT EYEWASH', 'It is in its marked place, and nothing stands in the way', 'في المكان المحدد بعلامة، ولا شيء يعيق الوصول', 'CORRECTIVE_ACTION_REQUIRED'),
      ('FIRE_HOSE_REEL', 'Hose unrolls fully, and water comes with pressure', 'الخرطوم ينفرد بالكامل، والماء يخرج بضغط كافٍ', 'ASSET_USE_BLOCKING'),
      ('FIRE_PUMP', 'Pump starts by itself when the pressure falls, and reaches its rated pressure', 'المضخة تبدأ من نفسها عند انخفاض الضغط، وتصل إلى ضغطها المقنن', 'ASSET_USE_BLOCKING'),
      ('FIRE_PUMP', 'Suction and delivery valves are locked open', 'على صمامي السحب والطرد قفل يبقيهما مفتوحين', 'ASSET_USE_BLOCKING'),
      ('FIRE_PUMP', 'Water tank and fuel tank are full, and the batteries are charged', 'خزان المياه وخزان الوقود ممتلئان، والبطاريات مشحونة', 'ASSET_USE_BLOCKING'),
      ('FIRE_ALARM', 'Panel shows no fault, and runs on its battery', 'اللوحة لا تظهر أي عطل، وتعمل على بطاريتها', 'ASSET_USE_BLOCKING'),
      ('FIRE_ALARM', 'Tested call point sets off the alarm, and everybody can hear it', 'زر الإنذار الذي جُرب يشغّل الإنذار، ويسمعه الجميع', 'ASSET_USE_BLOCKING'),
      ('FIRE_ALARM', 'Detectors and call points are uncovered and within reach', 'الكواشف غير مغطاة، وأزرار الإنذار في متناول اليد', 'CORRECTIVE_ACTION_REQUIRED'),
      ('FIRST_AID_KIT', 'Contents are complete, clean and in date', 'المحتويات كاملة ونظيفة وصلاحيتها سارية', 'CORRECTIVE_ACTION_REQUIRED'),
      ('BREATHING_APPARATUS', 'Cylinder is full, and its pressure test is in date', 'الأسطوانة ممتلئة، واختبار ضغطها سارٍ', 'ASSET_USE_BLOCKING'),
      ('BREATHING_APPARATUS', 'Mask seals, and its valves and hoses have no cracks', 'القناع محكم على الوجه، وصماماته وخراطيمه بلا شروخ', 'ASSET_USE_BLOCKING'),
      ('BREATHING_APPARATUS', 'Warning whistle sounds when the pressure is low', 'صافرة الإنذار تعمل عند انخفاض الضغط', 'ASSET_USE_BLOCKING'),
      ('RESCUE_TRIPOD', 'Legs lock, feet grip, and no part is bent or cracked', 'الأرجل تثبت، والأقدام لا تنزلق، ولا جزء منثنٍ أو مشروخ', 'ASSET_USE_BLOCKING'),
      ('RESCUE_TRIPOD', 'Winch raises, lowers and holds a load, and its line is undamaged', 'الونش يرفع الحمل وينزله ويثبته، وحبله سليم', 'ASSET_USE_BLOCKING'),
      ('EYEWASH', 'Clean water flows at once from both sides, and keeps flowing with free hands', 'ماء نظيف يتدفق فورًا من الجانبين، ويستمر واليدان حرتان', 'ASSET_USE_BLOCKING'),
      ('GAS_DETECTOR', 'Bump test: every sensor reacts, and the alarm is heard, seen and felt', 'اختبار الاستجابة بالغاز: كل حساس يستجيب، والإنذار يُسمع ويُرى ويُحس', 'ASSET_USE_BLOCKING'),
      ('GAS_DETECTOR', 'It reads zero for gases and 20.9 % oxygen in fresh air', 'يقرأ صفرًا للغازات و20.9٪ للأكسجين في الهواء النقي', 'ASSET_USE_BLOCKING'),
      ('GAS_DETECTOR', 'Battery lasts a shift, and filters are clean', 'البطارية تكفي وردية كاملة، والمرشحات نظيفة', 'CORRECTIVE_ACTION_REQUIRED'),
      ('VOLTAGE_DETECTOR', 'It shows voltage on a source that is known to be live', 'يبين وجود الجهد على مصدر معروف أنه مكهرب', 'ASSET_USE_BLOCKING'),
      ('VOLTAGE_DETECTOR', 'Probes, leads and casing have no cracks, and its rating covers the voltage on site', 'المجسات والأسلاك والغلاف بلا شروخ، وتصنيفه يغطي جهد الموقع', 'ASSET_USE_BLOCKING'),
      ('MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER DUMP_TRUCK FORKLIFT TELEHANDLER PILING_RIG', 'Charged fire extinguisher lies within reach of the operator', 'طفاية حريق معبأة في متناول يد المشغل', 'CORRECTIVE_ACTION_REQUIRED'),
      ('MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER DUMP_TRUCK TELEHANDLER PILING_RIG', 'Steps, handholds and cab are clean and free of grease', 'الدرجات والمقابض والكابينة نظيفة وبلا شحوم', 'OBSERVATION')
    ) item (types, name, name_ar, impact)) item
    cross join lateral regexp_split_to_table(types, ' ') code
    join (select id as type_id, code, name as type_name, name_ar as type_name_ar from safety_asset_types) type using (code)
    order by place
  loop
    select id into v_template from safety_inspection_templates where asset_type_id = v_item.type_id;
    if not found then
      insert into safety_inspection_templates (asset_type_id, name, name_ar)
      values (v_item.type_id, v_item.type_name || ' inspection', 'فحص ' || v_item.type_name_ar)
      returning id into v_template;
    end if;
    insert into safety_inspection_template_items (template_id, position, name, name_ar, impact, evidence_required)
    select v_template, count(*) + 1, v_item.name, v_item.name_ar, v_item.impact, v_item.impact = 'ASSET_USE_BLOCKING'
    from safety_inspection_template_items where template_id = v_template;
  end loop;
end
$$;

-- Operators read the hours from the machine, by which its next service is planned.
insert into safety_inspection_template_items (template_id, position, name, name_ar, answer_type, impact, is_required)
select template.id, (
  select count(*) + 1 from safety_inspection_template_items where template_id = template.id
), 'Working hours on the meter', 'ساعات التشغيل على العداد', 'NUMERIC', 'INFORMATIONAL', false
from safety_inspection_templates template join safety_asset_types type on type.id = asset_type_id
where type.code in (
  'MOBILE_CRANE', 'CRAWLER_CRANE', 'EXCAVATOR', 'BACKHOE_LOADER', 'WHEEL_LOADER', 'BULLDOZER', 'MOTOR_GRADER', 'ROLLER',
  'DUMP_TRUCK', 'FORKLIFT', 'TELEHANDLER', 'GENERATOR', 'AIR_COMPRESSOR'
);
