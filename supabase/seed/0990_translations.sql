-- What people wrote above, in the other language, as a provider of translations would have left it.
insert into learned_translations (organization_id, target, source_hash, translation)
select organizations.id, target, sha256(convert_to(source, 'UTF8')), translation
from organizations, (values
  (
    'ar',
    'The trench behind bay 6 stays closed until the cable is traced. The scaffold at the office building is half down: nobody on it.',
    'يبقى الخندق خلف القطاع 6 مغلقًا حتى يُعرف مسار الكابل. سقالة المبنى الإداري مفكوكة إلى نصفها: لا يصعد عليها أحد.'
  ),
  ('ar', 'Scissor lift 12 m', 'رافعة مقصية 12 م'),
  ('ar', 'Scissor lift 12 m · SC-0019', 'رافعة مقصية 12 م · SC-0019'),
  ('ar', 'Fit two floodlights from the scissor lift', 'تركيب كشافين من الرافعة المقصية'),
  ('ar', 'Berth 4', 'الرصيف 4'),
  ('ar', 'PTW-00013 · Berth 4', 'PTW-00013 · الرصيف 4'),
  ('ar', 'Pump house', 'غرفة الطلمبات'),
  ('ar', 'North fence', 'السور الشمالي'),
  ('ar', 'Quay wall, grid C4', 'حائط الرصيف، المحور C4'),
  ('ar', 'Berth 4, crane side', 'الرصيف 4، جهة الونش'),
  ('ar', 'Quay wall, pour 3', 'حائط الرصيف، الصبة 3'),
  ('ar', 'Dewatering pit 2', 'حفرة نزح المياه 2'),
  ('ar', 'Grid C3', 'المحور C3'),
  (
    'ar', 'The drawing shows no cables. Add a scan of the ground before the first spade.',
    'الرسم لا يبين الكابلات. أضف كشفًا على باطن الأرض قبل بدء الحفر.'
  ),
  ('ar', 'Sheet piles onto the quay, 1.8 t bundles', 'إنزال الستائر المعدنية على الرصيف في حزم 1.8 طن'),
  ('ar', 'Tether every tool that is used above the quay', 'ربط كل أداة تُستعمل فوق الرصيف بحبل'),
  ('ar', 'Safaga quay: mobilisation phase', 'رصيف سفاجا: مرحلة التجهيز'),
  ('ar', 'Welding machine 400 A', 'ماكينة لحام 400 أمبير'),
  ('ar', 'CC-05 · Wind gauge of the tower crane works', 'CC-05 · مقياس الرياح في الونش البرجي يعمل'),
  ('ar', 'PTW-00004 · Quay wall, bay 6', 'PTW-00004 · حائط الرصيف، القطاع 6'),
  ('ar', 'PTW-00005 · Quay wall, bay 6', 'PTW-00005 · حائط الرصيف، القطاع 6'),
  (
    'ar',
    'A bundle of rebar slipped out of its sling above the quay wall and fell 6 m. Nobody was below.',
    'انزلقت حزمة حديد تسليح من حبل الرفع فوق حائط الرصيف وسقطت من ارتفاع 6 أمتار. لم يكن أحد تحتها.'
  ),
  ('ar', 'Contractor safety requirements · 9.5', 'اشتراطات السلامة للمقاولين · 9.5'),
  (
    'ar',
    'Two toe boards are missing on the third lift, above the walkway to the canteen.',
    'لوحا حافة ناقصان في الدور الثالث من السقالة، فوق الممر إلى المطعم.'
  ),
  ('ar', 'Ahmed Mostafa', 'أحمد مصطفى'),
  ('ar', 'Excavator 21 t', 'حفار 21 طن'),
  ('ar', 'Torque wrench 200-1000 Nm', 'مفتاح عزم 200-1000 نيوتن متر'),
  ('ar', 'Gulf Piling · Contractor''s all risks', 'Gulf Piling · تأمين جميع أخطار المقاولين'),
  ('ar', 'Contractor safety requirements', 'اشتراطات السلامة للمقاولين'),
  ('ar', 'Order the mirror and the signs', 'طلب المرآة واللافتات'),
  ('ar', 'Angle grinder 230 mm', 'صاروخ تجليخ 230 مم'),
  ('ar', 'Safaga quay: fire and man overboard', 'رصيف سفاجا: حريق وسقوط شخص في الماء'),
  ('ar', 'Incident commander', 'قائد الطوارئ'),
  ('ar', 'Port fire station', 'إطفاء الميناء'),
  ('ar', 'Ambulance', 'الإسعاف'),
  ('ar', 'Contractor''s all risks', 'تأمين جميع أخطار المقاولين'),
  ('ar', 'Mobile crane up to 60 t', 'ونش متحرك حتى 60 طن'),
  ('ar', 'Proof load test', 'اختبار حمل الإثبات'),
  ('ar', 'Site tablet lost at berth 4', 'فقد جهاز لوحي للموقع عند الرصيف 4'),
  ('ar', 'The welders are in the same hall until Thursday', 'اللحامون في الصالة نفسها حتى الخميس'),
  (
    'ar',
    'MOC-2026-0002 - Second gate for trucks on the north side',
    'MOC-2026-0002 - بوابة ثانية للشاحنات في الجهة الشمالية'
  ),
  ('ar', 'MOC-2026-0003 - Generator in place of the grid for the workshop', 'MOC-2026-0003 - مولد بدل كهرباء الشبكة للورشة'),
  ('ar', 'Ahmed Mostafa · Mobile crane up to 60 t', 'Ahmed Mostafa · ونش متحرك حتى 60 طن'),
  ('ar', 'Ahmed Mostafa · Fit to operate cranes', 'Ahmed Mostafa · لائق لتشغيل الأوناش'),
  ('ar', 'Khaled Ibrahim · Rigging and slinging, level 2', 'Khaled Ibrahim · ربط الأحمال، المستوى 2'),
  ('ar', 'Joseph Mathew · Scaffolder, basic', 'Joseph Mathew · عامل سقالات، المستوى الأساسي'),
  (
    'ar',
    'Gulf Piling · Commercial register، Contractor''s all risks، Piling safety plan',
    'Gulf Piling · سجل تجاري، تأمين جميع أخطار المقاولين، خطة سلامة الخوازيق'
  ),
  (
    'ar',
    'Delta Scaffolding · Public liability, 10 million، Scaffolding safety plan, quay extension، بطاقة ضريبية، سجل تجاري الإسكندرية',
    'Delta Scaffolding · تأمين المسؤولية المدنية بعشرة ملايين، خطة سلامة السقالات لتوسعة الرصيف، بطاقة ضريبية، سجل تجاري الإسكندرية'
  ),
  ('ar', 'Ballast pump P-7', 'طلمبة الصابورة P-7'),
  ('ar', 'Quay wall, bays 4 to 8', 'حائط الرصيف، القطاعات 4 إلى 8'),
  ('ar', 'Cofferdam edge', 'حافة سد الحفرة'),
  ('ar', 'Full-body harness, size L', 'حزام أمان كامل، مقاس L'),
  ('ar', 'Stretching before the shift', 'تمارين الإطالة قبل الوردية'),
  ('ar', 'Work at height procedure', 'إجراء العمل على ارتفاع'),
  ('ar', 'Work at height procedure of 2024', 'إجراء العمل على ارتفاع لعام 2024'),
  ('ar', 'Chain sling, 2 legs, 13 mm', 'جنزير رفع برجلين، 13 مم'),
  ('ar', 'Cut finger while changing a grinder disc.', 'جرح في الإصبع أثناء تغيير قرص الصاروخ.'),
  ('ar', 'Move spoil past the site offices with two dumpers', 'نقل ناتج الحفر بقلابين أمام مكاتب الموقع'),
  ('ar', 'Pressure test of the fire water main', 'اختبار ضغط الخط الرئيسي لمياه الحريق'),
  ('ar', 'Take down the scaffold on the east facade', 'فك سقالة الواجهة الشرقية'),
  ('ar', 'Second gate for trucks on the north side', 'بوابة ثانية للشاحنات في الجهة الشمالية'),
  ('ar', 'Generator in place of the grid for the workshop', 'مولد بدل كهرباء الشبكة للورشة'),
  (
    'ar',
    'A rented 150 kVA generator feeds the workshop until the transformer is repaired.',
    'يغذي الورشةَ مولدٌ مستأجر بقدرة 150 ك.ف.أ حتى يُصلح المحول.'
  ),
  ('ar', 'The transformer failed its oil test', 'لم يجتز المحول اختبار الزيت'),
  (
    'ar',
    'Load list E-11: 118 kVA at most; earth rod 6 ohm',
    'قائمة الأحمال E-11: 118 ك.ف.أ على الأكثر؛ قضيب التأريض 6 أوم'
  ),
  (
    'ar',
    'Back-feed into the grid: interlocked changeover switch. Exhaust: 8 m from the doors. Diesel: bunded tank.',
    'رجوع التيار إلى الشبكة: مفتاح تحويل بقفل متبادل. العادم: على بعد 8 أمتار من الأبواب. الديزل: خزان داخل حوض احتواء.'
  ),
  ('ar', 'Workshop', 'الورشة'),
  (
    'ar',
    'A spanner fell from the scaffold and landed where we had just been standing.',
    'سقط مفتاح ربط من السقالة حيث كنا واقفين قبل لحظة.'
  ),
  (
    'ar',
    'Tool lanyards were not in use. Talk with the crew tomorrow.',
    'لم تكن حبال تثبيت العدد مستخدمة. الحديث مع الطاقم غدًا.'
  ),
  ('ar', 'Quay wall, bay 6', 'حائط الرصيف، القطاع 6'),
  ('ar', 'Nobody under the load', 'لا أحد تحت الحمولة'),
  (
    'ar',
    'The lifting area is fenced off. Only the signaller talks to the operator.',
    'منطقة الرفع محاطة بحواجز. لا يتحدث إلى السائق إلا عامل الإشارة.'
  ),
  ('ar', 'Draw both gates into the evacuation plan', 'رسم البوابتين في خطة الإخلاء'),
  ('ar', 'Mark the crane''s slewing radius at Berth 4', 'تحديد نطاق دوران الونش على الأرض عند الرصيف 4'),
  (
    'ar',
    'Replace the emergency lowering valve and test it under load',
    'تغيير صمام الإنزال الطارئ واختباره تحت الحمل'
  ),
  (
    'ar',
    'Add a hold point to the dismantling checklist: last board, last anchor',
    'إضافة نقطة توقف إلى قائمة فحص الفك: آخر لوح وآخر مثبت'
  ),
  ('ar', 'Replace the right-hand mirror', 'تغيير المرآة اليمنى'),
  ('ar', 'New mirror fitted and adjusted.', 'رُكبت مرآة جديدة وضُبطت.'),
  (
    'ar',
    'The drill of last month was discussed. Horn and radio are to be tested every Sunday.',
    'نوقش تمرين الشهر الماضي. يُختبر البوق واللاسلكي كل يوم أحد.'
  ),
  ('ar', 'Gate 2, beside the water tank', 'البوابة 2، بجوار خزان المياه'),
  ('ar', 'Site office', 'مكتب الموقع'),
  ('ar', 'A radio call to every crane goes with the horn', 'مع البوق نداء باللاسلكي إلى كل ونش'),
  ('ar', 'The crane operator could not hear the horn', 'لم يسمع سائق الونش البوق'),
  ('ar', 'Copy of all training records of Ramesh Patel', 'نسخة من كل سجلات تدريب راميش باتيل'),
  (
    'ar',
    'Nobody stands under the load or in its path [S1]. Close the area that the load can reach when it swings, 7 m on each side.',
    'لا يقف أحد تحت الحمولة ولا في مسارها [S1]. أغلق المنطقة التي قد تصل إليها الحمولة إذا تأرجحت، 7 أمتار من كل جانب.'
  ),
  ('ar', 'Wind on the boom and on loads with a large face', 'الريح على الذراع وعلى الأحمال ذات السطح الكبير'),
  ('ar', 'The crane overturns, or the load cannot be held', 'ينقلب الونش أو تخرج الحمولة عن السيطرة'),
  ('ar', 'Lifting stops before the wind decides', 'يتوقف الرفع قبل أن تفرض الريح نفسها'),
  (
    'ar',
    'Shows the wind at the top of the crane, with an alarm at the limit',
    'يعرض سرعة الريح عند قمة الونش، وينذر عند الحد'
  ),
  (
    'ar',
    'Read the display in the cab and compare it with a hand-held gauge',
    'اقرأ الشاشة في الكابينة وقارنها بمقياس يدوي'
  ),
  ('ar', 'The crane operator', 'سائق الونش'),
  ('ar', 'The safety officer', 'مسؤول السلامة'),
  ('ar', 'Loads in the air', 'أحمال معلقة'),
  ('ar', 'The load falls, or swings, onto somebody', 'تسقط الحمولة على أحد أو تصدمه وهي تتأرجح'),
  ('ar', 'The path of the load is empty of people', 'مسار الحمولة خالٍ من الناس'),
  (
    'ar',
    'Barriers around the path and the radius of the crane; a banksman at each way in',
    'حواجز حول المسار ونطاق دوران الونش؛ ومرشد عند كل مدخل'
  ),
  ('ar', 'The lift supervisor', 'مشرف الرفع'),
  ('ar', 'The work supervisor', 'مشرف العمل'),
  (
    'ar',
    'Count the locks against the isolation plan, then watch the test',
    'طابق عدد الأقفال مع خطة العزل، ثم شاهد الاختبار'
  ),
  ('ar', 'Walk along the barriers before the first lift', 'مر بجانب الحواجز كلها قبل أول رفعة'),
  ('ar', 'Walkway closed with barriers until they are back.', 'أُغلق الممر بحواجز حتى يعود اللوحان إلى مكانهما.'),
  ('ar', 'Right-hand mirror is cracked at its edge.', 'المرآة اليمنى مشروخة عند حافتها.'),
  ('ar', 'Formwork and reinforcement of the quay wall', 'شدة وتسليح حائط الرصيف'),
  ('ar', 'Fix the roller door', 'إصلاح الباب الصاج المتحرك'),
  ('ar', 'Warehouse 2', 'المخزن 2'),
  ('ar', 'Spray painting of handrails', 'دهان الدرابزين بالرش'),
  ('ar', 'Mobile crane 50 t', 'ونش متحرك 50 طن'),
  ('ar', 'Gas detector, 4 gases', 'جهاز كشف أربعة غازات'),
  ('ar', 'Lift the standby generator onto the roof of block C', 'رفع المولد الاحتياطي إلى سطح المبنى C'),
  ('en', 'قراءة عدادات طلمبات نزح المياه', 'Read the gauges of the dewatering pumps'),
  ('en', 'الطلمبة 2 تعمل، والمنسوب ثابت', 'Pump 2 runs, and the level is steady'),
  ('en', 'خندق ماسورة الصرف خلف حائط الرصيف', 'Trench for the drain pipe behind the quay wall'),
  ('en', 'مدخل الرصيف', 'Quay entrance'),
  ('en', 'السقالة الشرقية', 'East scaffold'),
  ('en', 'خندق الصرف', 'Drainage trench'),
  ('en', 'السقالة الغربية', 'West scaffold'),
  ('en', 'رصيف 4، بجوار الونش', 'Berth 4, beside the crane'),
  ('en', 'منطقة الحدادة', 'Steel-fixing yard'),
  ('en', 'حفرة الأساسات رقم 2', 'Foundation pit 2'),
  ('en', 'حائط الرصيف، القطاع 6', 'Quay wall, bay 6'),
  ('en', 'خندق بعمق 1.1 م وطول 14 م، يُحفر يدويًا.', 'A trench 1.1 m deep and 14 m long, dug by hand.'),
  ('en', 'تحديد المسار على الأرض وتسويره', 'Mark the line on the ground and fence it off'),
  ('en', 'الحفر اليدوي ووضع ناتج الحفر بعيدًا عن الحافة', 'Dig by hand, and keep the spoil away from the edge'),
  ('en', 'إنزال الماسورة والردم', 'Lower the pipe and backfill'),
  ('en', 'فك سقالة الواجهة من الدور الرابع', 'Take down the front scaffold from the fourth floor'),
  ('en', 'قياسات على لوحة مكهربة', 'Measurements on a live panel'),
  ('en', 'لوحة التوزيع 4', 'Distribution board 4'),
  ('en', 'رفع مولد 2.4 طن إلى سطح المبنى C', 'Lift a 2.4 t generator onto the roof of block C'),
  ('en', 'المبنى C', 'Block C'),
  ('en', 'لحام رؤوس الستائر المعدنية', 'Weld the heads of the sheet piles'),
  ('en', 'تنظيف الرواسب وفحص الجدار الداخلي', 'Clear out sludge and inspect the inner wall'),
  ('en', 'خزان المياه T-12', 'Water tank T-12'),
  ('en', 'خندق لماسورة الصرف خلف الحائط', 'Trench for the drain pipe behind the wall'),
  ('en', 'تغيير رولمان بلي بكرة الشد', 'Change the bearing of the tension pulley'),
  ('en', 'وحدة الأمونيا 2 - السير C-3', 'Ammonia unit 2 - conveyor C-3'),
  ('en', 'أعمال مدنية حول قواعد المضخات', 'Civil works around the pump bases'),
  ('en', 'ترتيب حزم حديد التسليح وإخلاء الممر', 'Stack the rebar bundles and clear the walkway'),
  ('en', 'ساحة التشوين', 'Laydown area'),
  ('en', 'العمل على ارتفاع قرب حافة أو فتحة', 'Work at height near an edge or an opening'),
  ('en', 'سقوط عامل من ارتفاع', 'A worker falls from a height'),
  ('en', 'لا يسقط أحد مهما انزلق', 'Nobody falls, however he slips'),
  (
    'en',
    'نقطة تثبيت تتحمل 22.2 كيلونيوتن لكل عامل، وفوق مستوى الكتف، ومسافة سقوط خالية',
    'An anchor for each worker that holds 22.2 kN, above shoulder height, with a clear fall distance'
  ),
  ('en', 'كل عامل على ارتفاع', 'Everybody who works at height'),
  ('en', 'مشرف العمل', 'The work supervisor'),
  ('en', 'PTW-00007 · المبنى الإداري', 'PTW-00007 · Office building'),
  ('en', 'PTW-00010 · وحدة الأمونيا 2 - السير C-3', 'PTW-00010 · Ammonia unit 2 - conveyor C-3'),
  ('en', 'إجراء الأعمال الساخنة · ٢-١', 'Hot work procedure · 2-1'),
  (
    'en', 'MOC-2026-0001 - شفط رواسب الخزان T-12 بسيارة تفريغ بدل الجرف اليدوي',
    'MOC-2026-0001 - Empty the sludge of tank T-12 with a vacuum truck, not with shovels'
  ),
  (
    'en', 'MOC-2026-0004 - مضخة إضافية لحفرة محطة الرفع',
    'MOC-2026-0004 - Another pump for the pit of the lifting station'
  ),
  ('en', 'إجراء الأعمال الساخنة', 'Hot work procedure'),
  ('en', 'وحدة الأمونيا: تسرب غاز', 'Ammonia unit: gas leak'),
  ('en', 'رافعة شوكية 3 طن', 'Forklift 3 t'),
  ('en', 'طفاية حريق بودرة 6 كجم', 'Powder fire extinguisher, 6 kg'),
  ('en', 'مولد كهرباء 250 كيلو فولت أمبير', 'Generator 250 kVA'),
  ('en', 'خزان هواء مضغوط 500 لتر', 'Compressed air receiver, 500 l'),
  (
    'en',
    'إعادة تدريب طاقم السقالات على تسلسل الفك ونقاط التثبيت',
    'Train the scaffolding crew again in the order of dismantling and in anchor points'
  ),
  ('en', 'استبدال خرطوم ميل الصاري واختباره بالحمل الكامل', 'Replace the mast''s tilt hose and test it at full load'),
  ('en', 'سقالة واجهة المبنى الإداري', 'Scaffold on the front of the office building'),
  ('en', 'رامي فتحي', 'Ramy Fathy'),
  (
    'en',
    'رجعت شاحنة خلاطة دون مرشد وتوقفت على بعد متر واحد من عامل مسح.',
    'A concrete truck reversed without a banksman and stopped one metre from a surveyor.'
  ),
  (
    'en',
    'سقط عامل سقالات من ارتفاع مترين أثناء الفك وأصيب بكسر في الرسغ.',
    'A scaffolder fell two metres while dismantling and broke his wrist.'
  ),
  (
    'en',
    'اصطدم ذراع الحفار بكابل اتصالات غير مبيّن على المخطط.',
    'The excavator''s arm hit a telephone cable that the drawing does not show.'
  ),
  (
    'en',
    'الحفرة بجوار الرصيف بدأت جوانبها تتشقق بعد مرور الشاحنة، والناس ما زالوا يعملون بداخلها.',
    'The sides of the pit beside the quay began to crack after the truck had passed, and people are still working in it.'
  ),
  (
    'en',
    'PTW-00004: كابل غير مبين في الرسم على عمق 0.8 م',
    'PTW-00004: Cable at 0.8 m that the drawing does not show'
  ),
  ('en', 'كابل غير مبين في الرسم على عمق 0.8 م', 'Cable at 0.8 m that the drawing does not show'),
  (
    'en',
    'PTW-00005: الطفايات في مكانها منذ الصباح',
    'PTW-00005: The extinguishers have been in place since this morning'
  ),
  ('en', 'الطفايات في مكانها منذ الصباح', 'The extinguishers have been in place since this morning'),
  ('en', 'حفر خندق خط مياه الحريق عند البوابة 3', 'Dig the trench for the fire water line at gate 3'),
  ('en', 'لحام حوامل المواسير في غرفة المضخات', 'Weld pipe supports in the pump room'),
  ('en', 'استبدال مضخة محطة الصرف رقم 2', 'Replace the pump of drainage station 2'),
  ('en', 'أعمال ساخنة قرب أخشاب وعوازل', 'Hot work near timber and insulation'),
  ('en', 'حريق لا يجد من يطفئه في دقيقته الأولى', 'A fire that nobody puts out in its first minute'),
  (
    'en',
    'كل نقطة عمل ساخن على بعد 10 أمتار من طفاية صالحة',
    'A working extinguisher within 10 m of every place of hot work'
  ),
  (
    'en',
    'المؤشر في الأخضر، وختم الفحص لم ينتهِ، والخرطوم يصل',
    'The gauge is in the green, the inspection seal is in date, and the hose reaches'
  ),
  (
    'en',
    'مر على كل نقطة في الخريطة وافتح محبسًا واحدًا على الأقل',
    'Go to every point on the map and open at least one valve'
  ),
  ('en', 'أمين المخزن', 'The storekeeper'),
  ('en', 'مسؤول السلامة', 'The safety officer'),
  (
    'en',
    'قفازات مقاومة للقطع بدل الجلد في ورشة الحديد',
    'Cut-resistant gloves in place of leather ones in the steel workshop'
  ),
  ('en', 'مضخة إضافية لحفرة محطة الرفع', 'Another pump for the pit of the lifting station'),
  (
    'en',
    'شفط رواسب الخزان T-12 بسيارة تفريغ بدل الجرف اليدوي',
    'Empty the sludge of tank T-12 with a vacuum truck, not with shovels'
  ),
  ('en', 'مولد كهرباء احتياطي على قاعدة فولاذية', 'Standby generator on a steel skid'),
  ('en', '2400 كجم، لوحة المصنع', '2400 kg, from the maker''s plate'),
  ('en', 'أربع حلقات في القاعدة', 'Four lifting eyes on the skid'),
  (
    'en',
    'طقم جنزير أربع أرجل درجة 80، أربعة شواكل 4.75 طن',
    'Four-leg chain sling, grade 80, with four 4.75 t shackles'
  ),
  ('en', 'ثقل موازن 9 طن، ذراع 30 م', 'Counterweight 9 t, boom 30 m'),
  ('en', 'أسفلت، ألواح توزيع 1×1 م تحت كل ساق', 'Asphalt, with 1×1 m spreader plates under each outrigger'),
  ('en', 'دليل الونش', 'The crane''s manual'),
  ('en', '20 م حول الونش وتحت المسار، بحواجز', '20 m around the crane and below the path, behind barriers'),
  ('en', 'سطح المبنى C، قاعدة خرسانية', 'Roof of block C, on a concrete base'),
  ('en', 'لاسلكي قناة 4، وإشارات اليد', 'Radio on channel 4, and hand signals'),
  ('en', 'رفع تجريبي 20 سم، ثم الرفع والدوران والإنزال', 'Trial lift of 20 cm, then hoist, slew and lower'),
  ('en', 'إنزال الحمل في الساحة عند توقف الاتصال', 'Lower the load in the yard when contact is lost'),
  (
    'en',
    'عامل وقف تحت الحمولة أثناء توجيهها بيده بدل حبل التوجيه.',
    'A worker stood under the load and guided it by hand, without a tag line.'
  ),
  (
    'en',
    'أُوقف الرفع دقيقتين وشُرح له استخدام حبل التوجيه.',
    'The lift was stopped for two minutes, and he was shown how to use a tag line.'
  ),
  ('en', 'وحدة الأمونيا 2', 'Ammonia unit 2'),
  ('en', 'المبنى الإداري', 'Office building'),
  ('en', 'سير الكبريت C-3', 'Sulphur conveyor C-3'),
  (
    'en',
    'الإضاءة عند الرصيف 4 ضعيفة، وطُلب كشافان. لا أحد خلف الحائط بعد الثامنة.',
    'The light at berth 4 is poor, and two floodlights are on order. Nobody behind the wall after eight.'
  ),
  ('en', 'وصل الكشافان في السادسة', 'Both floodlights came at six'),
  ('en', 'طفاية ورشة النجارة فارغة', 'The extinguisher in the carpentry shop is empty'),
  ('en', 'بطاقة السقالة عند الحائط 5 ممزقة', 'The scaffold tag at wall 5 is torn'),
  ('en', 'ريح قوية بعد الظهر', 'Strong wind in the afternoon'),
  ('en', 'العمل بجوار الماء: سترة نجاة وزميل يراك', 'Work beside the water: a life jacket, and a colleague who sees you'),
  (
    'en',
    'تعليق بطاقة بأرقام الطوارئ ونقطة التجمع عند كل عمل في مكان محصور',
    'Hang a card with the emergency numbers and the assembly point at each confined-space job'
  ),
  ('en', 'لا يرفع أكثر من 10 كجم حتى الفحص القادم', 'Lifts no more than 10 kg until the next examination'),
  (
    'en',
    'عُرضت ثلاثة حوادث وشيكة عند ونش الرصيف، كلها في تبديل الوردية. طلب ممثل العمال مظلات عند الحائط.',
    'Three near misses at the quay crane were presented, all at the change of shifts. The workers'' representative asked for sunshades at the wall.'
  ),
  ('en', 'حوادث الشهر، مهمات الوقاية للصيف', 'The month''s incidents, protective equipment for the summer'),
  (
    'en',
    E'إشارة واحدة للونش في كل وردية.\nمظلتان قبل نهاية الأسبوع.',
    E'One signaller for the crane in each shift.\nTwo sunshades before the end of the week.'
  ),
  (
    'en',
    'حريق صغير في حاوية مخلفات الخشب، وأُخليت المنطقة',
    'Small fire in the wood waste container; the area was cleared'
  ),
  (
    'en',
    'إسعاف أولي ثم نقل إلى مستشفى سفاجا، وأُوقف الفك.',
    'First aid, then taken to Safaga hospital; dismantling was stopped.'
  ),
  ('en', 'سقوط من ارتفاع', 'Fall from height'),
  (
    'en',
    'كان الدور العلوي على ارتفاع 8 أمتار بالطريقة نفسها.',
    'The top level, 8 m up, was being taken down in the same way.'
  ),
  ('en', 'البوابة 3 إذا كانت الريح شمالية، والبوابة 1 في غير ذلك', 'Gate 3 in a north wind, gate 1 otherwise'),
  ('en', 'قائد الطوارئ', 'Incident commander'),
  ('en', 'غرفة تحكم المصنع', 'Plant control room'),
  ('en', 'الحماية المدنية', 'Civil protection'),
  ('en', 'راتنج إيبوكسي', 'Epoxy resin'),
  ('en', 'اختبار ضغط هيدروستاتيكي', 'Hydrostatic pressure test'),
  ('en', 'لحام أنابيب 6G', 'Pipe welding 6G'),
  ('en', 'بطاقة ضريبية', 'Tax card'),
  ('en', 'سعيد عبد العال · تركيب السقالات', 'سعيد عبد العال · Scaffold erection'),
  (
    'en',
    'البحر الأحمر للأوناش · تأمين المسؤولية عن أعمال الرفع، سجل تجاري البحر الأحمر',
    'البحر الأحمر للأوناش · Liability insurance for lifting, Red Sea commercial register'
  ),
  ('en', 'محطة الرفع', 'Lifting station'),
  ('en', 'نقطة التجمع - البوابة 2', 'Assembly point - gate 2'),
  ('en', 'إجراء أعمال الرفع بالأوناش', 'Crane lifting procedure'),
  ('en', 'تبقى البوابة 2 بلا قفل في أوقات العمل', 'Gate 2 stays unlocked during working hours'),
  ('en', 'توقفت المجموعة عند البوابة المغلقة', 'The group stopped at the locked gate'),
  (
    'en',
    'يطلب عامل اللحام السابق محو بياناته بعد انتهاء عقده.',
    'The former welder asks for his data to be erased now that his contract has ended.'
  ),
  (
    'en',
    E'لا تنزل قبل قياس الهواء [S1].\n- قِس الأكسجين والغازات من الخارج، ثم كل ساعة أثناء العمل.\n- الحمأة تطلق غازًا سامًا عند تحريكها [S2]: شغّل التهوية قبل النزول وأثناءه.',
    E'Do not go in before the air has been measured [S1].\n- Measure oxygen and gases from outside, then every hour during the work.\n- Sludge gives off a toxic gas when it is moved [S2]: ventilate before and during the entry.'
  ),
  (
    'en',
    'اقرأ الجهاز بنفسك في أعلى المكان ووسطه وأسفله، وتأكد من تاريخ معايرته',
    'Read the instrument yourself at the top, in the middle and at the bottom, and check its calibration date'
  ),
  (
    'en',
    'انظر إلى الحزام وحبل الأمان ونقطة التثبيت لكل عامل قبل أن يصعد',
    'Look at each worker''s harness, lanyard and anchor point before he goes up'
  )
) text (target, source, translation)
where organization_code = 'NILE-GATE';
