-- What each type of permit asks before work begins. The built-in items are there for everybody; an organisation adds its
-- own, and changes a built-in one by an item that takes its place.
create table safety_permit_form_items (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid references organizations,
  replaces_id uuid references safety_permit_form_items,
  permit_type text not null constraint "INVALID PERMIT TYPE" check (private.are_permit_types(array[permit_type])),
  section text not null constraint "INVALID SECTION" check (section in ('QUESTION', 'HAZARD', 'PRECAUTION', 'PPE', 'CHECK')),
  -- A limit's key in braces, as in {fallProtectionTriggerM}, is filled in with the value in force.
  text_en text not null,
  text_ar text not null,
  -- What a yes has to be linked to: a type of permit, ISOLATION_PLAN or MOC.
  requires_link text,
  active boolean not null default true,
  position bigint generated always as identity,
  constraint "THE ITEM NEEDS ARABIC AND ENGLISH TEXT" check (text_en <> '' and text_ar <> ''),
  unique (organization_id, replaces_id)
);
create index on safety_permit_form_items (replaces_id);
create index on safety_permit_form_items (permit_type, organization_id);
alter table safety_permit_form_items enable row level security;

-- The items of an organisation's forms, each in the place of the one that it replaces.
create function private.permit_form_items(p_organization uuid)
returns table (
  id uuid, permit_type text, section text, text_en text, text_ar text, requires_link text, active boolean,
  is_own boolean, place bigint
)
language sql stable security definer set search_path = public, pg_temp as $$
  select
    item.id, item.permit_type, item.section, item.text_en, item.text_ar, item.requires_link, item.active,
    item.organization_id is not null, coalesce(original.position, item.position)
  from safety_permit_form_items item left join safety_permit_form_items original on original.id = item.replaces_id
  where item.organization_id = p_organization
    or item.organization_id is null and item.id not in (
      select replaces_id from safety_permit_form_items where organization_id = p_organization and replaces_id is not null
    )
$$;

-- A text with the limits that it names, as they hold there now, to the centimetre on the strict side.
create function private.with_limits(p_text text, p_organization uuid, p_project uuid) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_text text := p_text;
  v_limit record;
begin
  for v_limit in
    select key, (private.limit_in_force(p_organization, key, p_project)).value * 100 as value, lower_is_stricter
    from private.governed_parameters where strpos(p_text, '{' || key || '}') > 0
  loop
    v_text := replace(v_text, '{' || v_limit.key || '}', trim_scale(
      case when v_limit.lower_is_stricter then floor(v_limit.value) else ceil(v_limit.value) end / 100
    )::text);
  end loop;
  return v_text;
end
$$;

create function private.add_form_items(p_types text[], p_section text, p_items text[]) returns void
language sql set search_path = public, pg_temp as $$
  insert into safety_permit_form_items (permit_type, section, text_en, text_ar, requires_link)
  select type, p_section, p_items[place][1], p_items[place][2], nullif(p_items[place][3], '')
  from unnest(p_types) with ordinality type (type, rank), generate_subscripts(p_items, 1) place
  order by rank, place
$$;

select private.add_form_items('{GENERAL, HOT_WORK, WORK_AT_HEIGHT, CONFINED_SPACE, EXCAVATION, LIFTING, ISOLATION, ELECTRICAL, CHEMICALS, PRESSURE_SYSTEMS, LONE_WORK}', 'QUESTION', array[
  ['Will the crew see the place of work before it starts?', 'هل سيرى الفريق مكان العمل قبل أن يبدأ؟', ''],
  ['Do the people who work nearby know of this work?', 'هل يعلم من يعملون بالقرب بهذا العمل؟', ''],
  ['Can an ambulance reach the place of work?', 'هل يمكن أن تصل سيارة الإسعاف إلى مكان العمل؟', '']
]);

select private.add_form_items('{GENERAL}', 'HAZARD', array[
  ['Flame, sparks or heat: welding, cutting, grinding', 'لهب أو شرر أو حرارة: لحام أو قطع أو تجليخ', 'HOT_WORK'],
  ['Somebody can fall from an edge, a ladder or into an opening', 'يمكن أن يسقط أحد من حافة أو سلم أو في فتحة', 'WORK_AT_HEIGHT'],
  ['Somebody enters a tank, pit, pipe or other confined space', 'يدخل أحد خزانًا أو حفرة أو ماسورة أو مكانًا محصورًا آخر', 'CONFINED_SPACE'],
  ['Digging, or driving anything into the ground', 'حفر أو دق أي شيء في الأرض', 'EXCAVATION'],
  ['A crane or hoist lifts the load', 'ترفع رافعة الحمل', 'LIFTING'],
  ['Work on live electrical parts, or close to them', 'عمل على أجزاء كهربائية مكهربة أو بالقرب منها', 'ELECTRICAL'],
  ['Energy has to be locked away first: power, pressure, movement', 'يجب عزل طاقة أولًا: كهرباء أو ضغط أو حركة', 'ISOLATION_PLAN'],
  ['The plant, its design or the agreed method is changed', 'تتغير المعدة أو تصميمها أو الطريقة المتفق عليها', 'MOC'],
  ['Vehicles or plant move through the place of work', 'تمر مركبات أو معدات في مكان العمل', ''],
  ['Noise, dust or heat that people cannot leave', 'ضوضاء أو غبار أو حر لا يستطيع الناس الابتعاد عنه', '']
]);
select private.add_form_items('{GENERAL}', 'PRECAUTION', array[
  ['The place of work is barriered, and its ways out are free', 'مكان العمل محاط بحواجز، ومخارجه خالية', ''],
  ['Tools and cables are looked at on the day of the work', 'تُفحص العدد والكابلات في يوم العمل', ''],
  ['Everybody knows what makes the work stop', 'يعرف الجميع ما الذي يوقف العمل', '']
]);

select private.add_form_items('{HOT_WORK}', 'HAZARD', array[
  ['Flammable gas or dust within {hotWorkClearanceRadiusM} m, or flammable liquid within {flammableIgnitionClearanceM} m', 'غاز أو غبار قابل للاشتعال على مسافة لا تزيد على {hotWorkClearanceRadiusM} م، أو سائل قابل للاشتعال على مسافة لا تزيد على {flammableIgnitionClearanceM} م', ''],
  ['Something that burns on the other side of the wall or floor', 'شيء قابل للاحتراق خلف الجدار أو تحت الأرضية', ''],
  ['Lines or vessels that held something flammable', 'خطوط أو أوعية كانت تحتوي على مادة قابلة للاشتعال', ''],
  ['One of them is still connected, and has to be isolated before the work', 'أحدها ما زال موصولًا، ويلزم عزله قبل العمل', 'ISOLATION_PLAN']
]);
select private.add_form_items('{HOT_WORK}', 'PRECAUTION', array[
  ['Everything that burns is {hotWorkClearanceRadiusM} m away, or covered with fire blankets, and flammable liquid {flammableIgnitionClearanceM} m away', 'كل ما هو قابل للاحتراق أبعد من {hotWorkClearanceRadiusM} م أو مغطى ببطانيات حريق، والسوائل القابلة للاشتعال أبعد من {flammableIgnitionClearanceM} م', ''],
  ['Openings, drains and gaps within reach of sparks are closed', 'الفتحات والمصارف والشقوق التي يصل إليها الشرر مغلقة', ''],
  ['Whatever held something flammable is clean and open, and its air is tested right before the flame', 'ما كان يحتوي على مادة قابلة للاشتعال نظيف ومفتوح، ويُختبر هواؤه قبل اللهب مباشرة', ''],
  ['A charged extinguisher stands beside the work', 'توجد طفاية صالحة بجوار العمل', ''],
  ['A fire watch does nothing else, and stays {fireWatchAfterWorkMinutes} minutes after the work', 'يتفرغ مراقب للحريق، ويبقى {fireWatchAfterWorkMinutes} دقيقة بعد العمل', ''],
  ['Cylinders stand upright and chained, with flashback arrestors', 'الأسطوانات قائمة ومربوطة، ومزودة بمانع ارتداد اللهب', '']
]);

select private.add_form_items('{WORK_AT_HEIGHT}', 'HAZARD', array[
  ['People walk or work below', 'يمر أناس أو يعملون في الأسفل', ''],
  ['Fragile roof, skylight or covered opening', 'سقف هش أو منور أو فتحة مغطاة', ''],
  ['Power lines within reach, or closer than 3.1 m; above 50 kV, closer than their owner allows', 'خطوط كهرباء في متناول اليد أو العدة أو أقرب من 3.1 م، وفوق 50 كيلوفولت أقرب مما يسمح به مالكها', 'ISOLATION_PLAN'],
  ['Wind, rain or darkness during the work', 'رياح أو مطر أو ظلام أثناء العمل', '']
]);
select private.add_form_items('{WORK_AT_HEIGHT}', 'PRECAUTION', array[
  ['From {fallProtectionTriggerM} m up there are guardrails, or everybody is tied', 'من ارتفاع {fallProtectionTriggerM} م توجد درابزينات أو يكون كل عامل مربوطًا', ''],
  ['Anchor points were chosen by somebody competent, above the head', 'اختار مختص نقاط التثبيت، وهي أعلى من الرأس', ''],
  ['The ground below is barriered, and tools are tied', 'الأرض في الأسفل محاطة بحواجز، والعدد مربوطة', ''],
  ['Somebody who hangs in a harness can be brought down within 10 minutes', 'يمكن إنزال من يتعلق بالحزام خلال 10 دقائق', '']
]);

select private.add_form_items('{CONFINED_SPACE}', 'HAZARD', array[
  ['Too little oxygen, or gas that poisons or burns', 'أكسجين قليل، أو غاز سام أو قابل للاشتعال', ''],
  ['Something can flow in: liquid, gas, steam, loose material', 'يمكن أن يتدفق شيء إلى الداخل: سائل أو غاز أو بخار أو مادة سائبة', 'ISOLATION_PLAN'],
  ['Moving parts inside: mixer, screw, conveyor', 'أجزاء متحركة في الداخل: خلاط أو بريمة أو سير', 'ISOLATION_PLAN'],
  ['Welding, cutting or solvents inside', 'لحام أو قطع أو مذيبات في الداخل', 'HOT_WORK'],
  ['A narrow way out, or more than one level', 'مخرج ضيق أو أكثر من مستوى', '']
]);
select private.add_form_items('{CONFINED_SPACE}', 'PRECAUTION', array[
  ['Air is tested at the top, in the middle and at the bottom, and measured as long as anybody is inside', 'يُختبر الهواء في الأعلى والوسط والأسفل، ويُقاس ما دام أحد في الداخل', ''],
  ['Fresh air is blown to where people work, and bad air has a way out', 'يُدفع هواء نقي إلى مكان العمل، وللهواء الفاسد مخرج', ''],
  ['An attendant stays at the entrance, counts the entrants, and never goes in', 'يبقى مراقب عند المدخل ويعد الداخلين، ولا يدخل أبدًا', ''],
  ['Tripod, winch and harness are ready: nobody has to enter to save anybody', 'الحامل الثلاثي والونش والأحزمة جاهزة: لا يضطر أحد إلى الدخول لينقذ غيره', ''],
  ['The rescue team knows that the work begins', 'يعلم فريق الإنقاذ أن العمل يبدأ', '']
]);

select private.add_form_items('{EXCAVATION}', 'HAZARD', array[
  ['Cables or pipes in the ground', 'كابلات أو مواسير في الأرض', ''],
  ['One of them has to be switched off or shut before the digging', 'يلزم فصل أحدها أو غلقه قبل الحفر', 'ISOLATION_PLAN'],
  ['People go in deeper than {protectiveSystemDepthM} m', 'ينزل أناس إلى عمق أكبر من {protectiveSystemDepthM} م', ''],
  ['Buildings, roads or machines beside the edge', 'مبانٍ أو طرق أو معدات بجوار الحافة', ''],
  ['Water in the ground, or rain', 'مياه في الأرض أو أمطار', '']
]);
select private.add_form_items('{EXCAVATION}', 'PRECAUTION', array[
  ['Services are located with a detector and marked before the digging, and dug free by hand', 'تُحدد المرافق بجهاز كشف وتُعلَّم قبل الحفر، وتُكشف بالحفر اليدوي', ''],
  ['The sides are shored, battered back or boxed before anybody goes in', 'الجوانب مدعمة أو مائلة أو محمية بصندوق قبل أن ينزل أحد', ''],
  ['Spoil and pipes stay at least {spoilSetbackMinM} m from the edge, trucks and cranes as far as the trench is deep', 'يبقى ناتج الحفر والمواسير على بعد {spoilSetbackMinM} م على الأقل من الحافة، والشاحنات والأوناش على بعد يساوي عمق الحفر', ''],
  ['A ladder stands within {egressMaxTravelM} m of everybody', 'يوجد سلم على مسافة لا تزيد على {egressMaxTravelM} م من كل عامل', ''],
  ['Somebody competent looks at it every day, and after rain', 'يفحصه مختص كل يوم وبعد المطر', ''],
  ['Near sewers, landfill, fuel or engines the air is tested before anybody goes in', 'قرب الصرف أو الردم القديم أو الوقود أو المحركات يُختبر الهواء قبل أن ينزل أحد', '']
]);

select private.add_form_items('{LIFTING}', 'HAZARD', array[
  ['Power lines within reach of the boom or the load, or closer than 3.1 m to them; above 50 kV, closer than their owner allows', 'خطوط كهرباء في متناول الذراع أو الحمل أو أقرب إليهما من 3.1 م، وفوق 50 كيلوفولت أقرب مما يسمح به مالكها', 'ISOLATION_PLAN'],
  ['People work or pass near the path of the load, or plant runs below it', 'يعمل أناس أو يمرون بجوار مسار الحمل، أو تعمل معدات تحته', ''],
  ['Soft ground, a slope, a cellar or a trench under the crane', 'أرض رخوة أو ميل أو بدروم أو خندق تحت الرافعة', '']
]);
select private.add_form_items('{LIFTING}', 'PRECAUTION', array[
  ['The crane is level on a base that carries it, and its outriggers, if any, stand on mats', 'الرافعة مستوية على قاعدة تتحملها، وأرجلها إن وُجدت على ألواح توزيع', ''],
  ['Slings, shackles and hooks are looked at right before the lift, and show their limit', 'تُفحص الحبال والشواكل والخطاطيف قبل الرفع مباشرة، وحد الحمل الآمن مكتوب على كل منها', ''],
  ['Nobody is under the load or inside the barriers', 'لا أحد تحت الحمل أو داخل الحواجز', ''],
  ['One signaller leads, and operator and signaller understand each other', 'يوجّه الرفع عامل إشارة واحد، ويتفاهم هو والمشغل', '']
]);

select private.add_form_items('{ISOLATION, ELECTRICAL}', 'HAZARD', array[
  ['Energy stays after switching off: capacitors, springs, pressure, weight', 'تبقى طاقة بعد الفصل: مكثفات أو زنبركات أو ضغط أو ثقل', ''],
  ['A second supply: generator, solar, battery, another panel', 'تغذية ثانية: مولد أو طاقة شمسية أو بطارية أو لوحة أخرى', '']
]);
select private.add_form_items('{ISOLATION}', 'PRECAUTION', array[
  ['Everybody who works on it puts his own lock and tag before he begins', 'يضع كل من يعمل قفله وبطاقته قبل أن يبدأ', ''],
  ['Right before the work it is tried to start, and must not', 'يُجرَّب التشغيل قبل العمل مباشرة، ويجب ألا يعمل', ''],
  ['Right before the work it is tested dead, with a tester that is proved before and after', 'يُثبَت أنه مفصول قبل العمل مباشرة، بجهاز يُختبر قبل القياس وبعده', '']
]);
-- Such a permit is for work on what cannot be switched off.
select private.add_form_items('{ELECTRICAL}', 'PRECAUTION', array[
  ['Everybody knows which parts stay live, and those beside the work are covered', 'يعرف الجميع الأجزاء التي تبقى مكهربة، وما يجاور العمل منها مغطى', ''],
  ['A second qualified person stays at the switch', 'يبقى شخص مؤهل ثانٍ عند المفتاح', '']
]);
select private.add_form_items('{ISOLATION, ELECTRICAL}', 'PRECAUTION', array[
  ['Energy that stays after switching off is let out or held first: capacitors, springs, pressure, weight', 'الطاقة التي تبقى بعد الفصل تُفرَّغ أو تُثبَّت أولًا: المكثفات والزنبركات والضغط والأثقال', '']
]);

select private.add_form_items('{CHEMICALS}', 'HAZARD', array[
  ['It burns skin or eyes', 'مادة تحرق الجلد أو العين', ''],
  ['Its vapour poisons, or burns', 'بخار سام أو قابل للاشتعال', ''],
  ['Something stands nearby that it reacts with', 'توجد بالقرب مادة تتفاعل معها', '']
]);
select private.add_form_items('{CHEMICALS}', 'PRECAUTION', array[
  ['The safety data sheet is here, and the crew has read its first page', 'صحيفة بيانات السلامة موجودة، وقرأ الفريق صفحتها الأولى', ''],
  ['An eye wash and a shower are within 10 seconds, and run', 'دش عيون ودش طوارئ على مسافة 10 ثوانٍ، ويعملان', ''],
  ['What soaks up a spill stands beside the work', 'مواد احتواء الانسكاب بجوار العمل', '']
]);

select private.add_form_items('{PRESSURE_SYSTEMS}', 'HAZARD', array[
  ['A joint or hose lets go, and whips or flies', 'تنفصل وصلة أو خرطوم فتضرب أو تطير', ''],
  ['Testing with gas instead of water', 'الاختبار بغاز بدل الماء', '']
]);
select private.add_form_items('{PRESSURE_SYSTEMS}', 'PRECAUTION', array[
  ['The gauge was calibrated, and the relief valve is set and free', 'المقياس معاير، وصمام الأمان مضبوط وغير مسدود', ''],
  ['Nobody stands in line with flanges, plugs or hoses', 'لا أحد يقف أمام الفلنجات أو السدادات أو الخراطيم', ''],
  ['Pressure goes up in steps, and joints are touched only at zero', 'يُرفع الضغط على درجات، ولا تُلمس الوصلات إلا عند الصفر', '']
]);

select private.add_form_items('{LONE_WORK}', 'HAZARD', array[
  ['No telephone signal where the work is', 'لا توجد إشارة هاتف في مكان العمل', ''],
  ['Somebody who faints would lie there unseen', 'لو أُغمي على العامل فلن يراه أحد', '']
]);
select private.add_form_items('{LONE_WORK}', 'PRECAUTION', array[
  ['A named person waits for each check-in, and goes there when one is missing', 'شخص محدد ينتظر كل تأكيد من العامل أنه بخير، ويذهب إلى المكان إذا لم يصل التأكيد', ''],
  ['The worker can call for help with one hand', 'يستطيع العامل طلب النجدة بيد واحدة', ''],
  ['He does nothing alone at height, in a confined space or on live parts', 'لا يعمل وحده على ارتفاع أو في مكان محصور أو على أجزاء مكهربة', '']
]);

select private.add_form_items('{GENERAL, WORK_AT_HEIGHT, CONFINED_SPACE, EXCAVATION, LIFTING, ISOLATION, CHEMICALS, PRESSURE_SYSTEMS, LONE_WORK}', 'PPE', array[
  ['Helmet, safety shoes and high-visibility vest', 'خوذة وحذاء سلامة وسترة عاكسة', '']
]);
-- An ordinary vest melts onto the skin.
select private.add_form_items('{HOT_WORK, ELECTRICAL}', 'PPE', array[
  ['Helmet and safety shoes, and a vest only if it is flame-resistant', 'خوذة وحذاء سلامة، ولا سترة عاكسة إلا إذا كانت مقاومة للهب', '']
]);
select private.add_form_items('{HOT_WORK}', 'PPE', array[
  ['Face shield or welding mask, leather gloves and flame-resistant clothes', 'واقي وجه أو قناع لحام وقفاز جلد وملابس مقاومة للهب', '']
]);
select private.add_form_items('{WORK_AT_HEIGHT}', 'PPE', array[
  ['Full-body harness with two lanyards, and a helmet with a chin strap', 'حزام أمان كامل بحبلي أمان وخوذة بحزام ذقن', '']
]);
select private.add_form_items('{CONFINED_SPACE}', 'PPE', array[
  ['Harness with a line to the winch, and a gas detector on each entrant', 'حزام متصل بالونش وكاشف غازات مع كل داخل', '']
]);
select private.add_form_items('{ELECTRICAL}', 'PPE', array[
  ['Insulating gloves tested for the voltage, and an arc-rated face shield', 'قفاز عازل مختبَر للجهد وواقي وجه مقاوم للقوس الكهربائي', '']
]);
select private.add_form_items('{CHEMICALS}', 'PPE', array[
  ['Gloves, goggles and mask as the safety data sheet says', 'قفاز ونظارة وقناع كما تحدد صحيفة بيانات السلامة', '']
]);

select private.add_form_items('{HOT_WORK, CONFINED_SPACE, EXCAVATION, LIFTING, WORK_AT_HEIGHT, PRESSURE_SYSTEMS}', 'CHECK', array[
  ['The equipment used has a valid inspection', 'المعدات المستخدمة فحصها سارٍ', '']
]);
