-- The checklists that every organisation begins with. An item that is the same on several machines stands here once, and
-- each machine's list keeps this order. What must never fail forbids the use; of such a defect there has to be a picture.

do $$
declare
  v_item record;
  v_template uuid;
begin
  for v_item in
    select * from (select *, row_number() over () as place from (values
      ('MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE LORRY_LOADER OVERHEAD_CRANE', 'Safe working load and load chart are legible at the controls', 'الحمولة الآمنة وجدول الأحمال مقروءان عند موضع التحكم', 'CORRECTIVE_ACTION_REQUIRED'),
      ('MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE LORRY_LOADER OVERHEAD_CRANE CHAIN_HOIST', 'Hook is not opened or worn, turns freely, and its latch springs back', 'الخطاف غير مفتوح ولا متآكل، ويدور بحرية، ولسان الأمان يرتد إلى مكانه', 'ASSET_USE_BLOCKING'),
      ('MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE OVERHEAD_CRANE CONSTRUCTION_HOIST SUSPENDED_PLATFORM', 'Wire rope has no broken wires, kinks, crushing or corrosion, also at its end and on the drum', 'حبل الصلب بلا أسلاك مقطوعة أو التواء أو هرس أو صدأ، بما في ذلك طرفه والجزء الملفوف على الأسطوانة', 'ASSET_USE_BLOCKING'),
      ('MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE OVERHEAD_CRANE', 'Upper limit switch stops the hook before it touches the boom or the trolley', 'مفتاح نهاية المشوار العلوي يوقف الخطاف قبل ملامسة الذراع أو العربة', 'ASSET_USE_BLOCKING'),
      ('MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE LORRY_LOADER', 'Load moment indicator works, and warns and cuts out as it should', 'مبين عزم الحمولة يعمل، وينذر ويفصل عند الحد المطلوب', 'ASSET_USE_BLOCKING'),
      ('MOBILE_CRANE LORRY_LOADER CONCRETE_PUMP', 'Outriggers extend fully, lock, and have spreader plates for this ground', 'الدعامات الجانبية تمتد بالكامل وتثبت، ومعها ألواح توزيع تناسب هذه الأرض', 'ASSET_USE_BLOCKING'),
      ('CRAWLER_CRANE TOWER_CRANE MOBILE_CRANE PILING_RIG', 'Boom or mast has no bent, cracked or missing members, and all pins are secured', 'الذراع أو الصاري بلا أجزاء منثنية أو مشروخة أو ناقصة، وكل المسامير مؤمنة', 'ASSET_USE_BLOCKING'),
      ('TOWER_CRANE', 'Anchorage, base and ties show no movement, cracks or loose bolts', 'القاعدة وأربطة التثبيت بلا حركة أو شروخ أو مسامير مفكوكة', 'ASSET_USE_BLOCKING'),
      ('TOWER_CRANE MOBILE_CRANE CRAWLER_CRANE', 'Wind speed indicator works', 'مقياس سرعة الرياح يعمل', 'CORRECTIVE_ACTION_REQUIRED'),
      ('TOWER_CRANE', 'Crane turns freely with the wind when it is out of use', 'الرافعة تدور بحرية مع الرياح عند عدم استخدامها', 'ASSET_USE_BLOCKING'),
      ('CONSTRUCTION_HOIST', 'Gates lock, and the cage does not move while one is open', 'الأبواب تقفل، والكابينة لا تتحرك وأحدها مفتوح', 'ASSET_USE_BLOCKING'),
      ('CONSTRUCTION_HOIST SUSPENDED_PLATFORM', 'Overspeed safety device was tested within its interval', 'جهاز الأمان ضد السرعة الزائدة اختُبر في موعده', 'ASSET_USE_BLOCKING'),
      ('CHAIN_HOIST CHAIN_SLING', 'Chain has no stretched, cracked, bent or worn links', 'الجنزير بلا حلقات مستطيلة أو مشروخة أو منثنية أو متآكلة', 'ASSET_USE_BLOCKING'),
      ('CHAIN_HOIST', 'Brake holds a load without slipping', 'الفرامل تمسك الحمولة دون انزلاق', 'ASSET_USE_BLOCKING'),
      ('CHAIN_SLING WIRE_ROPE_SLING TEXTILE_SLING SHACKLE SPREADER_BEAM CHAIN_HOIST', 'Identification and safe working load are legible', 'الرقم التعريفي والحمولة الآمنة مقروءان', 'ASSET_USE_BLOCKING'),
      ('CHAIN_SLING WIRE_ROPE_SLING', 'Hooks, rings and fittings are not opened, cracked or worn, and latches close', 'الخطاطيف والحلقات والوصلات غير مفتوحة ولا مشروخة ولا متآكلة، وألسنة الأمان تغلق', 'ASSET_USE_BLOCKING'),
      ('WIRE_ROPE_SLING', 'Rope has no broken wires, kinks, crushing or rust, and ferrules are sound', 'الحبل بلا أسلاك مقطوعة أو التواء أو هرس أو صدأ، والجلب سليمة', 'ASSET_USE_BLOCKING'),
      ('TEXTILE_SLING HARNESS LANYARD', 'Webbing and stitching have no cuts, burns, chemical damage or pulled threads', 'النسيج والخياطة بلا قطع أو حرق أو أثر كيماويات أو خيوط مسحوبة', 'ASSET_USE_BLOCKING'),
      ('SHACKLE', 'Bow and pin are not bent, worn or cracked, and the pin screws in fully by hand', 'جسم الشاكل ومسماره غير منثنيين ولا متآكلين ولا مشروخين، والمسمار يدخل بالكامل باليد', 'ASSET_USE_BLOCKING'),
      ('SPREADER_BEAM', 'Beam, lugs and welds have no cracks or bending', 'العارضة وآذان الرفع واللحامات بلا شروخ أو انثناء', 'ASSET_USE_BLOCKING'),
      ('SCAFFOLD MOBILE_TOWER', 'Base plates stand on firm, level ground or on sole boards', 'قواعد السقالة على أرض ثابتة مستوية أو على ألواح خشبية', 'ASSET_USE_BLOCKING'),
      ('SCAFFOLD MOBILE_TOWER', 'Standards are plumb, and all braces and ties are in place and tight', 'القوائم رأسية، وكل الشكالات وأربطة التثبيت في مكانها ومحكمة', 'ASSET_USE_BLOCKING'),
      ('SCAFFOLD MOBILE_TOWER', 'Platforms are fully boarded, and no board can tip or slide', 'المنصات مغطاة بالكامل، ولا يمكن لأي لوح أن ينقلب أو ينزلق', 'ASSET_USE_BLOCKING'),
      ('SCAFFOLD MOBILE_TOWER SUSPENDED_PLATFORM', 'Guard rails, mid rails and toe boards stand on every open side', 'الحواجز العلوية والوسطى وألواح القدم موجودة على كل جانب مفتوح', 'ASSET_USE_BLOCKING'),
      ('SCAFFOLD MOBILE_TOWER', 'Access ladder is secured and reaches a metre above the platform', 'سلم الصعود مثبت ويرتفع مترًا فوق المنصة', 'CORRECTIVE_ACTION_REQUIRED'),
      ('SCAFFOLD', 'Tag at the access shows the permitted load and the last inspection', 'البطاقة عند المدخل توضح الحمولة المسموحة وتاريخ آخر فحص', 'CORRECTIVE_ACTION_REQUIRED'),
      ('MOBILE_TOWER', 'Castors lock, and outriggers are fitted', 'العجلات تقفل، والدعامات الجانبية مركبة', 'ASSET_USE_BLOCKING'),
      ('SCISSOR_LIFT BOOM_LIFT', 'Emergency lowering works from the ground', 'الإنزال في حالات الطوارئ يعمل من الأرض', 'ASSET_USE_BLOCKING'),
      ('SCISSOR_LIFT BOOM_LIFT', 'Emergency stops work on the platform and on the ground', 'أزرار الإيقاف الطارئ تعمل من المنصة ومن الأرض', 'ASSET_USE_BLOCKING'),
      ('SCISSOR_LIFT BOOM_LIFT', 'Guard rails and gate are complete, and the gate closes by itself', 'الحواجز والباب كاملة، والباب يغلق من نفسه', 'ASSET_USE_BLOCKING'),
      ('SCISSOR_LIFT BOOM_LIFT', 'Tilt alarm and overload cut-out work', 'إنذار الميل وفاصل الحمولة الزائدة يعملان', 'ASSET_USE_BLOCKING'),
      ('BOOM_LIFT', 'Anchor points for harnesses are sound and marked', 'نقاط تثبيت أحزمة الأمان سليمة ومحددة', 'ASSET_USE_BLOCKING'),
      ('LADDER', 'Stiles, rungs and feet are complete, straight and tight, and the feet grip', 'القوائم والدرجات والأقدام كاملة ومستقيمة ومحكمة، والأقدام لا تنزلق', 'ASSET_USE_BLOCKING'),
      ('LADDER', 'Metal ladders are kept away from electrical work', 'السلالم المعدنية بعيدة عن الأعمال الكهربائية', 'CORRECTIVE_ACTION_REQUIRED'),
      ('HARNESS LANYARD RETRACTABLE_ARRESTER', 'Label is legible, and the manufacturer''s service life has not ended', 'البطاقة مقروءة، والعمر الذي حدده المصنع لم ينتهِ', 'ASSET_USE_BLOCKING'),
      ('HARNESS LANYARD RETRACTABLE_ARRESTER', 'Buckles, rings and connectors are not bent, cracked or rusted, and lock', 'الأبازيم والحلقات والوصلات غير منثنية ولا مشروخة ولا صدئة، وتقفل', 'ASSET_USE_BLOCKING'),
      ('HARNESS LANYARD RETRACTABLE_ARRESTER', 'Fall indicator and energy absorber show that it has not stopped a fall', 'مبين السقوط وممتص الصدمة يدلان على أنه لم يوقف سقوطًا من قبل', 'ASSET_USE_BLOCKING'),
      ('RETRACTABLE_ARRESTER', 'Line runs out and back smoothly, and locks when it is pulled sharply', 'الحبل يخرج ويعود بسلاسة، ويقفل عند شده بسرعة', 'ASSET_USE_BLOCKING'),
      ('EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER DUMP_TRUCK FORKLIFT TELEHANDLER SITE_VEHICLE', 'Service brake and parking brake hold, on a slope too', 'الفرامل وفرامل الانتظار تمسك، على المنحدر أيضًا', 'ASSET_USE_BLOCKING'),
      ('EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER DUMP_TRUCK FORKLIFT TELEHANDLER SITE_VEHICLE', 'Steering has no play', 'التوجيه بلا خلوص', 'ASSET_USE_BLOCKING'),
      ('EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER DUMP_TRUCK FORKLIFT TELEHANDLER SITE_VEHICLE', 'Seat belt is whole and locks', 'حزام المقعد سليم ويقفل', 'ASSET_USE_BLOCKING'),
      ('EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER DUMP_TRUCK FORKLIFT TELEHANDLER', 'Horn, reversing alarm and warning beacon work', 'آلة التنبيه وإنذار الرجوع للخلف والمصباح الدوار تعمل', 'ASSET_USE_BLOCKING'),
      ('EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER DUMP_TRUCK FORKLIFT TELEHANDLER SITE_VEHICLE', 'Mirrors, cameras, windows and lights are clean and whole', 'المرايا والكاميرات والزجاج والأنوار نظيفة وسليمة', 'CORRECTIVE_ACTION_REQUIRED'),
      ('EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER ROLLER FORKLIFT TELEHANDLER', 'Roll-over or falling-object protection has no cracks, cuts or added holes', 'هيكل الحماية من الانقلاب أو سقوط الأجسام بلا شروخ أو قطع أو ثقوب مضافة', 'ASSET_USE_BLOCKING'),
      ('EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER DUMP_TRUCK FORKLIFT TELEHANDLER MOBILE_CRANE CRAWLER_CRANE LORRY_LOADER SCISSOR_LIFT BOOM_LIFT CONCRETE_PUMP PILING_RIG', 'Hydraulic hoses and cylinders neither leak nor chafe', 'الخراطيم والأسطوانات الهيدروليكية بلا تسريب أو احتكاك', 'CORRECTIVE_ACTION_REQUIRED'),
      ('EXCAVATOR BACKHOE_LOADER', 'Quick hitch is locked, and its safety pin is in place', 'وصلة التغيير السريع مقفلة، ومسمار الأمان في مكانه', 'ASSET_USE_BLOCKING'),
      ('BACKHOE_LOADER WHEEL_LOADER MOTOR_GRADER DUMP_TRUCK FORKLIFT TELEHANDLER SITE_VEHICLE MOBILE_CRANE', 'Tyres have tread, pressure and no cuts, and no wheel nut is missing', 'الإطارات بنقشة وضغط كافيين وبلا قطع، ولا تنقص أي صامولة', 'CORRECTIVE_ACTION_REQUIRED'),
      ('DUMP_TRUCK', 'Body prop holds the raised body for maintenance', 'دعامة الصندوق تثبته مرفوعًا أثناء الصيانة', 'CORRECTIVE_ACTION_REQUIRED'),
      ('FORKLIFT TELEHANDLER', 'Forks are not bent, cracked or worn at the heel, and are locked in place', 'الشوكتان غير منثنيتين ولا مشروختين ولا متآكلتين عند الكعب، ومثبتتان', 'ASSET_USE_BLOCKING'),
      ('FORKLIFT', 'Mast chains are evenly tight and have no cracked links', 'جنازير الصاري مشدودة بالتساوي وبلا حلقات مشروخة', 'ASSET_USE_BLOCKING'),
      ('CONCRETE_PUMP', 'Delivery pipes, clamps and safety pins are whole, and pipe walls thick enough', 'مواسير الضخ والقفائز ومسامير الأمان سليمة، وسُمك جدار المواسير كافٍ', 'ASSET_USE_BLOCKING'),
      ('BENCH_GRINDER ANGLE_GRINDER', 'Wheel has no cracks, is in date, and suits the machine''s speed', 'القرص بلا شروخ وصلاحيته سارية ويناسب سرعة الماكينة', 'ASSET_USE_BLOCKING'),
      ('BENCH_GRINDER', 'Tool rest stands no more than 3 mm from the wheel', 'مسند الشغل لا يبعد عن القرص أكثر من 3 مم', 'CORRECTIVE_ACTION_REQUIRED'),
      ('BENCH_GRINDER TABLE_SAW REBAR_MACHINE CONCRETE_MIXER ANGLE_GRINDER HAND_SAW GENERATOR AIR_COMPRESSOR', 'Guards cover all moving parts and are firmly fixed', 'الأغطية الواقية تغطي كل الأجزاء المتحركة ومثبتة جيدًا', 'ASSET_USE_BLOCKING'),
      ('TABLE_SAW', 'Riving knife is set, and a push stick lies at hand', 'سكين الفصل مضبوطة، وعصا الدفع في متناول اليد', 'CORRECTIVE_ACTION_REQUIRED'),
      ('BENCH_GRINDER TABLE_SAW REBAR_MACHINE CONCRETE_MIXER GENERATOR AIR_COMPRESSOR', 'Emergency stop works, and the machine does not start again by itself', 'زر الإيقاف الطارئ يعمل، والماكينة لا تعود إلى الدوران من نفسها', 'ASSET_USE_BLOCKING'),
      ('ANGLE_GRINDER POWER_DRILL HAND_SAW', 'Switch springs back to off when it is released', 'المفتاح يعود إلى وضع الإيقاف عند تركه', 'ASSET_USE_BLOCKING'),
      ('ANGLE_GRINDER POWER_DRILL HAND_SAW BENCH_GRINDER TABLE_SAW REBAR_MACHINE CONCRETE_MIXER WELDING_MACHINE EXTENSION_LEAD DISTRIBUTION_BOARD LIGHTING_TOWER', 'Cable, plug and casing have no cuts, taped repairs or bare wires', 'الكابل والقابس والغلاف بلا قطع أو إصلاح بالشريط اللاصق أو أسلاك مكشوفة', 'ASSET_USE_BLOCKING'),
      ('GENERATOR DISTRIBUTION_BOARD LIGHTING_TOWER WELDING_MACHINE', 'Earth connection is in place and tight', 'التأريض موصل ومحكم', 'ASSET_USE_BLOCKING'),
      ('DISTRIBUTION_BOARD GENERATOR', 'Residual current device trips when its test button is pressed', 'قاطع التسرب الأرضي يفصل عند الضغط على زر الاختبار', 'ASSET_USE_BLOCKING'),
      ('DISTRIBUTION_BOARD', 'Door locks, no opening is left uncovered, and circuits are labelled', 'الباب يقفل، ولا توجد فتحات مكشوفة، والدوائر عليها بيانات', 'CORRECTIVE_ACTION_REQUIRED'),
      ('GENERATOR AIR_COMPRESSOR', 'Neither fuel nor oil leaks, and exhaust gases escape into the open', 'لا يوجد تسريب وقود أو زيت، وغازات العادم تخرج إلى الهواء الطلق', 'CORRECTIVE_ACTION_REQUIRED'),
      ('WELDING_MACHINE', 'Electrode holder and return clamp are insulated and whole', 'ماسك الإلكترود وقمطة الراجع معزولان وسليمان', 'ASSET_USE_BLOCKING'),
      ('AIR_COMPRESSOR PRESSURE_VESSEL BOILER', 'Safety valve is sealed, and its test is in date', 'صمام الأمان مختوم، واختباره ساري', 'ASSET_USE_BLOCKING'),
      ('AIR_COMPRESSOR PRESSURE_VESSEL BOILER', 'Pressure gauge works and shows the highest permitted pressure', 'مقياس الضغط يعمل وعليه علامة أقصى ضغط مسموح', 'ASSET_USE_BLOCKING'),
      ('PRESSURE_VESSEL AIR_COMPRESSOR', 'Vessel has no rust, dents or leaks, and its drain is open', 'الوعاء بلا صدأ أو انبعاج أو تسريب، ومصرف المياه سالك', 'CORRECTIVE_ACTION_REQUIRED'),
      ('GAS_CUTTING_SET', 'Flashback arresters are fitted on both gases and are in date', 'مانعات ارتداد اللهب مركبة على الغازين وصلاحيتها سارية', 'ASSET_USE_BLOCKING'),
      ('GAS_CUTTING_SET', 'Hoses, regulators and connections do not leak in the soap test', 'الخراطيم والمنظمات والوصلات بلا تسريب في اختبار الصابون', 'ASSET_USE_BLOCKING'),
      ('GAS_CUTTING_SET', 'Cylinders stand upright and are chained', 'الأسطوانات قائمة ومربوطة بسلسلة', 'ASSET_USE_BLOCKING'),
      ('FIRE_EXTINGUISHER', 'Pressure gauge stands in the green', 'مؤشر الضغط في المنطقة الخضراء', 'ASSET_USE_BLOCKING'),
      ('FIRE_EXTINGUISHER', 'Pin and seal are in place, and hose and horn are clear', 'مسمار الأمان والختم في مكانهما، والخرطوم والبوق سالكان', 'ASSET_USE_BLOCKING'),
      ('FIRE_EXTINGUISHER FIRE_HOSE_REEL FIRST_AID_KIT', 'It hangs in its marked place, and nothing stands before it', 'في مكانها المحدد بعلامة، ولا شيء يعيق الوصول إليها', 'CORRECTIVE_ACTION_REQUIRED'),
      ('FIRE_HOSE_REEL', 'Hose unrolls fully, and water comes with pressure', 'الخرطوم ينفرد بالكامل، والماء يخرج بضغط كافٍ', 'ASSET_USE_BLOCKING'),
      ('FIRST_AID_KIT', 'Contents are complete, clean and in date', 'المحتويات كاملة ونظيفة وصلاحيتها سارية', 'CORRECTIVE_ACTION_REQUIRED'),
      ('GAS_DETECTOR', 'Bump test: every sensor reacts and the alarm is heard, seen and felt', 'اختبار الاستجابة بالغاز: كل حساس يستجيب، والإنذار يُسمع ويُرى ويُحس', 'ASSET_USE_BLOCKING'),
      ('GAS_DETECTOR', 'It reads zero for gases and 20.9 % oxygen in fresh air', 'يقرأ صفرًا للغازات و20.9٪ للأكسجين في الهواء النقي', 'ASSET_USE_BLOCKING'),
      ('GAS_DETECTOR', 'Battery lasts a shift, and filters are clean', 'البطارية تكفي وردية كاملة، والمرشحات نظيفة', 'CORRECTIVE_ACTION_REQUIRED'),
      ('MOBILE_CRANE CRAWLER_CRANE TOWER_CRANE EXCAVATOR BACKHOE_LOADER WHEEL_LOADER BULLDOZER MOTOR_GRADER ROLLER DUMP_TRUCK FORKLIFT TELEHANDLER', 'Cab is clean, and a charged fire extinguisher lies within reach', 'الكابينة نظيفة، وبها طفاية حريق معبأة في متناول اليد', 'OBSERVATION')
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
