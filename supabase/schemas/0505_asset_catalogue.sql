-- The machines, tools and devices that every site has, with how often they are inspected and calibrated unless an
-- organisation decides otherwise. The frequency is that of the recorded inspection: operators look at their machine
-- before each use besides.

insert into safety_asset_families (code, name, name_ar) values
  ('LIFTING_EQUIPMENT', 'Lifting equipment', 'معدات الرفع'),
  ('ACCESS_EQUIPMENT', 'Access equipment', 'معدات الوصول إلى الأماكن المرتفعة'),
  ('FALL_PROTECTION', 'Fall protection', 'معدات الحماية من السقوط'),
  ('MOBILE_PLANT', 'Mobile plant and vehicles', 'المعدات المتحركة والمركبات'),
  ('INDUSTRIAL_MACHINERY', 'Industrial machinery', 'الآلات الصناعية'),
  ('POWER_TOOLS', 'Power tools', 'العدد الكهربائية والهوائية'),
  ('ELECTRICAL_EQUIPMENT', 'Electrical equipment', 'المعدات الكهربائية'),
  ('PRESSURE_AND_GAS', 'Pressure and gas equipment', 'معدات الضغط والغاز'),
  ('FIRE_PROTECTION', 'Fire protection', 'معدات مكافحة الحريق'),
  ('RESCUE_AND_FIRST_AID', 'Rescue and first aid', 'معدات الإنقاذ والإسعاف'),
  ('MEASURING_INSTRUMENTS', 'Measuring and test instruments', 'أجهزة القياس والاختبار');

do $$
declare
  v_type record;
  v_id uuid;
begin
  for v_type in
    select * from (values
      ('LIFTING_EQUIPMENT', 'MOBILE_CRANE', 'Mobile crane', 'رافعة متحركة', 'MONTHLY', null::int),
      ('LIFTING_EQUIPMENT', 'CRAWLER_CRANE', 'Crawler crane', 'رافعة مجنزرة', 'MONTHLY', null),
      ('LIFTING_EQUIPMENT', 'TOWER_CRANE', 'Tower crane', 'رافعة برجية', 'MONTHLY', null),
      ('LIFTING_EQUIPMENT', 'LORRY_LOADER', 'Lorry loader crane', 'رافعة محمولة على شاحنة', 'MONTHLY', null),
      ('LIFTING_EQUIPMENT', 'OVERHEAD_CRANE', 'Overhead travelling crane', 'رافعة علوية', 'MONTHLY', null),
      ('LIFTING_EQUIPMENT', 'CONSTRUCTION_HOIST', 'Construction hoist for people and goods', 'مصعد موقع للأفراد والمواد', 'WEEKLY', null),
      ('LIFTING_EQUIPMENT', 'CHAIN_HOIST', 'Chain or lever hoist', 'رافعة جنزير يدوية', 'QUARTERLY', null),
      ('LIFTING_EQUIPMENT', 'CHAIN_SLING', 'Chain sling', 'حبل رفع جنزير', 'QUARTERLY', null),
      ('LIFTING_EQUIPMENT', 'WIRE_ROPE_SLING', 'Wire rope sling', 'حبل رفع من الصلب', 'QUARTERLY', null),
      ('LIFTING_EQUIPMENT', 'TEXTILE_SLING', 'Textile sling', 'حبل رفع قماشي', 'QUARTERLY', null),
      ('LIFTING_EQUIPMENT', 'SHACKLE', 'Shackle', 'شاكل', 'QUARTERLY', null),
      ('LIFTING_EQUIPMENT', 'SPREADER_BEAM', 'Spreader or lifting beam', 'عارضة رفع', 'QUARTERLY', null),
      ('LIFTING_EQUIPMENT', 'PERSONNEL_BASKET', 'Personnel basket', 'سلة رفع أفراد', 'MONTHLY', null),
      ('ACCESS_EQUIPMENT', 'SCAFFOLD', 'Scaffold', 'سقالة', 'WEEKLY', null),
      ('ACCESS_EQUIPMENT', 'MOBILE_TOWER', 'Mobile scaffold tower', 'برج سقالة متحرك', 'WEEKLY', null),
      ('ACCESS_EQUIPMENT', 'SUSPENDED_PLATFORM', 'Suspended platform', 'منصة معلقة', 'WEEKLY', null),
      ('ACCESS_EQUIPMENT', 'SCISSOR_LIFT', 'Scissor lift', 'رافعة مقصية', 'MONTHLY', null),
      ('ACCESS_EQUIPMENT', 'BOOM_LIFT', 'Boom lift', 'رافعة أفراد بذراع', 'MONTHLY', null),
      ('ACCESS_EQUIPMENT', 'LADDER', 'Ladder', 'سلم', 'QUARTERLY', null),
      ('FALL_PROTECTION', 'HARNESS', 'Full-body harness', 'حزام أمان لكامل الجسم', 'CUSTOM', 182),
      ('FALL_PROTECTION', 'LANYARD', 'Lanyard with energy absorber', 'حبل أمان بممتص للصدمة', 'CUSTOM', 182),
      ('FALL_PROTECTION', 'RETRACTABLE_ARRESTER', 'Retractable fall arrester', 'مانع سقوط ذاتي السحب', 'CUSTOM', 182),
      ('FALL_PROTECTION', 'LIFELINE', 'Lifeline system', 'خط نجاة', 'MONTHLY', null),
      ('FALL_PROTECTION', 'SAFETY_NET', 'Safety net', 'شبكة أمان', 'WEEKLY', null),
      ('MOBILE_PLANT', 'EXCAVATOR', 'Excavator', 'حفار', 'MONTHLY', null),
      ('MOBILE_PLANT', 'BACKHOE_LOADER', 'Backhoe loader', 'حفار لودر', 'MONTHLY', null),
      ('MOBILE_PLANT', 'WHEEL_LOADER', 'Wheel loader', 'لودر', 'MONTHLY', null),
      ('MOBILE_PLANT', 'BULLDOZER', 'Bulldozer', 'بلدوزر', 'MONTHLY', null),
      ('MOBILE_PLANT', 'MOTOR_GRADER', 'Motor grader', 'جريدر', 'MONTHLY', null),
      ('MOBILE_PLANT', 'ROLLER', 'Roller', 'هراس', 'MONTHLY', null),
      ('MOBILE_PLANT', 'DUMP_TRUCK', 'Dump truck', 'شاحنة قلابة', 'MONTHLY', null),
      ('MOBILE_PLANT', 'FORKLIFT', 'Forklift', 'رافعة شوكية', 'MONTHLY', null),
      ('MOBILE_PLANT', 'TELEHANDLER', 'Telehandler', 'رافعة تلسكوبية', 'MONTHLY', null),
      ('MOBILE_PLANT', 'CONCRETE_PUMP', 'Concrete pump', 'مضخة خرسانة', 'MONTHLY', null),
      ('MOBILE_PLANT', 'PILING_RIG', 'Piling rig', 'ماكينة خوازيق', 'MONTHLY', null),
      ('MOBILE_PLANT', 'FUEL_TANKER', 'Fuel tanker', 'صهريج وقود', 'MONTHLY', null),
      ('MOBILE_PLANT', 'SITE_VEHICLE', 'Site vehicle', 'سيارة موقع', 'MONTHLY', null),
      ('INDUSTRIAL_MACHINERY', 'BENCH_GRINDER', 'Bench grinder', 'حجر جلخ ثابت', 'MONTHLY', null),
      ('INDUSTRIAL_MACHINERY', 'TABLE_SAW', 'Table saw', 'منشار دائري ثابت', 'MONTHLY', null),
      ('INDUSTRIAL_MACHINERY', 'REBAR_MACHINE', 'Rebar cutting and bending machine', 'ماكينة قص وثني حديد التسليح', 'MONTHLY', null),
      ('INDUSTRIAL_MACHINERY', 'CONCRETE_MIXER', 'Concrete mixer', 'خلاطة خرسانة', 'MONTHLY', null),
      ('INDUSTRIAL_MACHINERY', 'DRILL_PRESS', 'Drill press', 'مثقاب قائم', 'QUARTERLY', null),
      ('INDUSTRIAL_MACHINERY', 'LATHE', 'Lathe', 'مخرطة', 'QUARTERLY', null),
      ('INDUSTRIAL_MACHINERY', 'POWER_PRESS', 'Power press', 'مكبس آلي', 'MONTHLY', null),
      ('INDUSTRIAL_MACHINERY', 'CONVEYOR', 'Conveyor', 'سير ناقل', 'MONTHLY', null),
      ('POWER_TOOLS', 'ANGLE_GRINDER', 'Angle grinder', 'صاروخ (جلاخة زاوية)', 'QUARTERLY', null),
      ('POWER_TOOLS', 'POWER_DRILL', 'Drill or breaker', 'مثقاب أو دقاق', 'QUARTERLY', null),
      ('POWER_TOOLS', 'HAND_SAW', 'Hand-held circular saw', 'منشار دائري يدوي', 'QUARTERLY', null),
      ('POWER_TOOLS', 'NAIL_GUN', 'Nail gun', 'مسدس مسامير', 'QUARTERLY', null),
      ('ELECTRICAL_EQUIPMENT', 'GENERATOR', 'Generator', 'مولد كهرباء', 'MONTHLY', null),
      ('ELECTRICAL_EQUIPMENT', 'DISTRIBUTION_BOARD', 'Temporary distribution board', 'لوحة توزيع مؤقتة', 'MONTHLY', null),
      ('ELECTRICAL_EQUIPMENT', 'WELDING_MACHINE', 'Welding machine', 'ماكينة لحام', 'MONTHLY', null),
      ('ELECTRICAL_EQUIPMENT', 'LIGHTING_TOWER', 'Lighting tower', 'برج إنارة', 'MONTHLY', null),
      ('ELECTRICAL_EQUIPMENT', 'EXTENSION_LEAD', 'Extension lead', 'وصلة كهربائية', 'QUARTERLY', null),
      ('PRESSURE_AND_GAS', 'AIR_COMPRESSOR', 'Air compressor', 'ضاغط هواء', 'MONTHLY', null),
      ('PRESSURE_AND_GAS', 'PRESSURE_VESSEL', 'Pressure vessel', 'وعاء ضغط', 'ANNUAL', null),
      ('PRESSURE_AND_GAS', 'BOILER', 'Boiler', 'غلاية', 'MONTHLY', null),
      ('PRESSURE_AND_GAS', 'GAS_CUTTING_SET', 'Gas cutting and welding set', 'طقم قطع ولحام بالغاز', 'MONTHLY', null),
      ('FIRE_PROTECTION', 'FIRE_EXTINGUISHER', 'Fire extinguisher', 'طفاية حريق', 'MONTHLY', null),
      ('FIRE_PROTECTION', 'FIRE_HOSE_REEL', 'Fire hose reel', 'بكرة خرطوم حريق', 'MONTHLY', null),
      ('FIRE_PROTECTION', 'FIRE_PUMP', 'Fire pump', 'مضخة حريق', 'WEEKLY', null),
      ('FIRE_PROTECTION', 'FIRE_ALARM', 'Fire alarm system', 'نظام إنذار حريق', 'MONTHLY', null),
      ('RESCUE_AND_FIRST_AID', 'FIRST_AID_KIT', 'First-aid kit', 'حقيبة إسعافات أولية', 'MONTHLY', null),
      ('RESCUE_AND_FIRST_AID', 'BREATHING_APPARATUS', 'Breathing apparatus', 'جهاز تنفس', 'MONTHLY', null),
      ('RESCUE_AND_FIRST_AID', 'RESCUE_TRIPOD', 'Rescue tripod and winch', 'حامل إنقاذ ثلاثي', 'QUARTERLY', null),
      ('RESCUE_AND_FIRST_AID', 'EYEWASH', 'Eyewash and emergency shower', 'دش عيون ودش طوارئ', 'WEEKLY', null),
      ('MEASURING_INSTRUMENTS', 'GAS_DETECTOR', 'Gas detector', 'كاشف غازات', 'MONTHLY', null),
      ('MEASURING_INSTRUMENTS', 'VOLTAGE_DETECTOR', 'Voltage detector', 'كاشف جهد كهربائي', 'QUARTERLY', null),
      ('MEASURING_INSTRUMENTS', 'INSULATION_TESTER', 'Insulation and earth tester', 'جهاز قياس العزل والتأريض', null, null),
      ('MEASURING_INSTRUMENTS', 'TORQUE_WRENCH', 'Torque wrench', 'مفتاح عزم', null, null),
      ('MEASURING_INSTRUMENTS', 'PRESSURE_GAUGE', 'Pressure gauge', 'مقياس ضغط', null, null),
      ('MEASURING_INSTRUMENTS', 'LOAD_CELL', 'Load cell', 'خلية قياس الحمل', null, null),
      ('MEASURING_INSTRUMENTS', 'SOUND_LEVEL_METER', 'Sound level meter', 'جهاز قياس الضوضاء', null, null),
      ('MEASURING_INSTRUMENTS', 'ANEMOMETER', 'Anemometer', 'جهاز قياس سرعة الرياح', null, null)
    ) type (family, code, name, name_ar, frequency, days)
  loop
    insert into safety_asset_types (family_id, code, name, name_ar)
    select id, v_type.code, v_type.name, v_type.name_ar from safety_asset_families where code = v_type.family
    returning id into v_id;
    if v_type.frequency is not null then
      insert into safety_inspection_schedules (asset_type_id, frequency, custom_interval_days)
      values (v_id, v_type.frequency, v_type.days);
    end if;
  end loop;
end
$$;

-- A reading on which somebody's life depends comes from an instrument that was checked, or from none.
insert into safety_asset_type_settings (
  asset_type_id, inspection_required, calibration_required, calibration_interval_days, calibration_blocks_use
)
select id, inspects, true, days, blocks
from (values
  ('GAS_DETECTOR', true, 180, true),
  ('VOLTAGE_DETECTOR', true, 365, true),
  ('INSULATION_TESTER', false, 365, true),
  ('LOAD_CELL', false, 365, true),
  ('TORQUE_WRENCH', false, 365, false),
  ('PRESSURE_GAUGE', false, 365, false),
  ('SOUND_LEVEL_METER', false, 365, false),
  ('ANEMOMETER', false, 365, false)
) settings (code, inspects, days, blocks)
join safety_asset_types using (code);
