-- What a factor brings into any step, and what is done against it: the texts that people read on site.

-- A hazard's texts are its title in both languages and what happens, also in both. Each control has its type and its
-- title in both languages, from the hierarchy's top down.
create function private.add_factor_hazard(
  p_factor text, p_code text, p_severity int, p_texts text[], p_controls text[]
) returns void
language sql set search_path = public, pg_temp as $$
  insert into safety_factor_hazards (code, factor_key, worst_severity, title, title_ar, description, description_ar, controls)
  select p_code, p_factor, p_severity, p_texts[1], p_texts[2], p_texts[3], p_texts[4], jsonb_agg(jsonb_build_object(
    'type', p_controls[place][1], 'title', p_controls[place][2], 'titleAr', p_controls[place][3]
  ) order by place)
  from generate_subscripts(p_controls, 1) place
$$;

select private.add_factor_hazard('VEHICLES', 'F-VEH-1', 5, array[
  'Run over by a vehicle that reverses', 'دهس من مركبة ترجع إلى الخلف',
  'The driver does not see who stands behind or beside the vehicle', 'السائق لا يرى من يقف خلف المركبة أو بجانبها'
], array[
  ['ELIMINATION', 'One-way route, so that nobody reverses', 'طريق باتجاه واحد، فلا يرجع أحد إلى الخلف'],
  ['ENGINEERING', 'Barriers between walkways and vehicles', 'حواجز بين ممرات المشاة والمركبات'],
  ['ADMINISTRATIVE', 'A banksman for every reversing vehicle', 'مرشد لكل مركبة ترجع إلى الخلف'],
  ['PPE', 'High-visibility vest, fastened', 'سترة عاكسة مغلقة']
]);
select private.add_factor_hazard('VEHICLES', 'F-VEH-2', 5, array[
  'Pinned between a vehicle and a wall', 'الانحشار بين مركبة وحائط',
  'Somebody guides, couples or walks past where there is no room', 'شخص يوجّه المركبة أو يوصّل المقطورة أو يمر حيث لا متسع'
], array[
  ['ENGINEERING', 'Room to step aside along the whole route', 'متسع للابتعاد على طول الطريق'],
  ['ADMINISTRATIVE', 'Driver stops when the banksman is out of sight', 'يتوقف السائق متى غاب المرشد عن نظره'],
  ['ADMINISTRATIVE', 'Brake on, engine off, then come close', 'شد الفرامل وأطفئ المحرك قبل أن يقترب أحد']
]);
select private.add_factor_hazard('VEHICLES', 'F-VEH-3', 5, array[
  'Vehicle tips over or rolls away', 'انقلاب مركبة أو تدحرجها',
  'The ground slopes or gives way under the wheels', 'الأرض مائلة أو تنهار تحت العجل'
], array[
  ['ENGINEERING', 'Firm, level route with blocked edges', 'طريق صلب مستوٍ وحوافه مسدودة'],
  ['ENGINEERING', 'Chocks under the wheels of parked vehicles', 'سنّادات تحت عجل المركبات الواقفة'],
  ['ADMINISTRATIVE', 'Seat belt closed, load low, no riders', 'حزام المقعد مغلق والحمولة منخفضة ولا ركاب'],
  ['ADMINISTRATIVE', 'Drive straight up and down, never across', 'صعود المنحدر ونزوله باستقامة، لا بالعرض']
]);

select private.add_factor_hazard('ROTATING_PARTS', 'F-ROT-1', 5, array[
  'Drawn into a belt, roller or shaft', 'انسحاب شخص إلى سير أو بكرة أو عمود دوار',
  'Loose hair, a sleeve or a glove is caught', 'يعلق شعر سائب أو كم أو قفاز'
], array[
  ['ENGINEERING', 'Fixed guards wherever fingers could reach', 'واقيات مثبتة أينما قد تصل الأصابع'],
  ['ENGINEERING', 'Emergency stop within reach of the operator', 'زر إيقاف الطوارئ في متناول المشغل'],
  ['ADMINISTRATIVE', 'Power locked off before clearing or greasing', 'قفل على مصدر الطاقة قبل التنظيف أو التشحيم'],
  ['PPE', 'Tight sleeves, hair tied back, no gloves', 'أكمام ضيقة وشعر مربوط ودون قفاز']
]);
select private.add_factor_hazard('ROTATING_PARTS', 'F-ROT-2', 4, array[
  'Hand in a saw, drill or cutter', 'دخول اليد في منشار أو مثقاب أو قاطع',
  'The blade runs on after the switch is released', 'يستمر القرص في الدوران بعد ترك المفتاح'
], array[
  ['ENGINEERING', 'Clamp the workpiece instead of holding it', 'ثبّت القطعة بمنجلة بدل إمساكها'],
  ['ENGINEERING', 'Blade guard that closes by itself', 'واقي قرص يغلق وحده'],
  ['ADMINISTRATIVE', 'Hands off until the blade stands still', 'أبعد يديك حتى يسكن القرص'],
  ['ADMINISTRATIVE', 'Unplug before changing a blade or bit', 'افصل القابس قبل تغيير القرص أو البنطة']
]);

select private.add_factor_hazard('SHARP_EDGES', 'F-SHA-1', 5, array[
  'Fall onto upright bars or stakes', 'السقوط على أسياخ أو أوتاد قائمة',
  'A stumble from standing height drives the bar into the body', 'تعثر واحد من وضع الوقوف يغرس السيخ في الجسم'
], array[
  ['ENGINEERING', 'Bend bars over, or box them in with boards', 'اثنِ الأسياخ أو غطّها بصندوق من الألواح'],
  ['ENGINEERING', 'Steel-lined caps, since plain plastic tears', 'أغطية مبطنة بالصلب، فالبلاستيك وحده يتمزق'],
  ['ADMINISTRATIVE', 'No ladder or walkway beside bare bars', 'لا سلم ولا ممر بجوار أسياخ مكشوفة']
]);
select private.add_factor_hazard('SHARP_EDGES', 'F-SHA-2', 4, array[
  'Deep cut in the hand or arm', 'جرح عميق في اليد أو الذراع',
  'Sheet metal, glass and blades cut through tendons', 'الصاج والزجاج والشفرات تقطع الأوتار'
], array[
  ['SUBSTITUTION', 'Knife whose blade springs back', 'سكين ترتد شفرته إلى الداخل'],
  ['ENGINEERING', 'Edges taped, folded or facing the wall', 'حواف ملفوفة أو مثنية أو في جهة الحائط'],
  ['ADMINISTRATIVE', 'Cut away from the body and the other hand', 'اقطع بعيدًا عن جسمك وعن يدك الأخرى'],
  ['PPE', 'Cut-resistant gloves and sleeves', 'قفاز وأكمام مقاومة للقطع']
]);

select private.add_factor_hazard('STORED_ENERGY', 'F-STO-1', 5, array[
  'Loosened part springs at somebody', 'انطلاق جزء نحو شخص عند فكه',
  'Springs, chains and stretched cables keep their force after switching off', 'الزنبركات والسلاسل والكابلات المشدودة تحتفظ بقوتها بعد الفصل'
], array[
  ['ELIMINATION', 'Release the tension before loosening anything', 'أرخِ الشد قبل فك أي شيء'],
  ['ENGINEERING', 'Strap or cage what could fly off', 'اربط ما قد ينطلق أو ضعه في قفص'],
  ['ADMINISTRATIVE', 'Stand beside the line of pull, never in it', 'قف بجانب اتجاه الشد ولا تقف فيه']
]);
select private.add_factor_hazard('STORED_ENERGY', 'F-STO-2', 5, array[
  'Raised boom, bed or counterweight drops', 'هبوط ذراع أو صندوق قلاب أو ثقل موازن مرفوع',
  'It comes down at once when a hose or bolt is opened', 'يهبط فورًا عند فتح خرطوم أو مسمار'
], array[
  ['ELIMINATION', 'Lower raised parts to the ground first', 'أنزل الأجزاء المرفوعة إلى الأرض أولًا'],
  ['ENGINEERING', 'Prop or pin that carries the whole weight', 'دعامة أو مسمار أمان يتحمل الوزن كله'],
  ['ADMINISTRATIVE', 'Nobody reaches under a part that is not propped', 'لا يد ولا رأس تحت جزء غير مدعوم']
]);
select private.add_factor_hazard('STORED_ENERGY', 'F-STO-3', 5, array[
  'Shock from equipment that is switched off', 'صعق من معدة مفصولة',
  'Capacitors, drives and long cables stay charged for minutes', 'المكثفات ومغيّرات السرعة والكابلات الطويلة تبقى مشحونة دقائق'
], array[
  ['ENGINEERING', 'Discharge to earth, and leave the earth on', 'فرّغ الشحنة إلى الأرض واترك التأريض موصولًا'],
  ['ADMINISTRATIVE', 'Wait as long as the warning plate says', 'انتظر المدة المكتوبة على لوحة التحذير'],
  ['ADMINISTRATIVE', 'Tester tried on a live point before and after', 'جرّب جهاز الاختبار على نقطة مكهربة قبل وبعد']
]);

select private.add_factor_hazard('PRESSURE', 'F-PRE-1', 5, array[
  'Hit by a plug, flange or burst pipe', 'ضربة من سدادة أو فلانشة أو ماسورة منفجرة',
  'Under test pressure a plug leaves like a bullet', 'تنطلق السدادة تحت ضغط الاختبار كالرصاصة'
], array[
  ['SUBSTITUTION', 'Test with water instead of air', 'اختبر بالماء بدل الهواء'],
  ['ENGINEERING', 'Relief valve set for the weakest part', 'صمام أمان مضبوط على تحمل أضعف جزء'],
  ['ADMINISTRATIVE', 'Test area closed until the gauge reads zero', 'منطقة الاختبار مغلقة حتى يعود المقياس إلى الصفر'],
  ['ADMINISTRATIVE', 'Never tighten a joint under pressure', 'لا تشد وصلة وهي تحت الضغط']
]);
select private.add_factor_hazard('PRESSURE', 'F-PRE-2', 4, array[
  'Hydraulic oil shot through the skin', 'حقن زيت هيدروليك تحت الجلد',
  'A jet from a pinhole is hardly felt and costs the finger', 'نفث من ثقب دقيق لا يكاد يُحس به وقد يكلف الإصبع'
], array[
  ['ELIMINATION', 'Machine off and pressure let down first', 'أطفئ المعدة وصرّف الضغط أولًا'],
  ['ENGINEERING', 'Sleeves over hoses beside the operator', 'أغلفة للخراطيم القريبة من المشغل'],
  ['ADMINISTRATIVE', 'Look for leaks with cardboard, not by hand', 'ابحث عن التسرب بقطعة كرتون لا بيدك'],
  ['ADMINISTRATIVE', 'Oil under the skin: surgeon at once', 'زيت تحت الجلد: إلى الجراح فورًا']
]);
select private.add_factor_hazard('PRESSURE', 'F-PRE-3', 5, array[
  'Whipping hose', 'تلوي خرطوم انفلت من وصلته',
  'A coupling lets go and the free end beats about', 'تنفك الوصلة ويضرب طرف الخرطوم من حوله'
], array[
  ['ENGINEERING', 'Hose couplings pinned and tied with steel cable', 'وصلات بمسامير أمان وسلك ربط من الصلب'],
  ['ADMINISTRATIVE', 'Hoses and couplings checked before each start', 'افحص الخراطيم والوصلات قبل كل تشغيل'],
  ['ADMINISTRATIVE', 'Loose hose: shut the valve, do not catch it', 'خرطوم منفلت: أغلق المحبس ولا تمسكه']
]);

select private.add_factor_hazard('CHEMICALS', 'F-CHE-1', 4, array[
  'Chemical burn on skin or eyes', 'حرق كيميائي في الجلد أو العين',
  'It splashes while being opened, poured or mixed', 'يتناثر عند الفتح أو الصب أو الخلط'
], array[
  ['SUBSTITUTION', 'A milder product that does the same job', 'مادة أخف تؤدي الغرض نفسه'],
  ['ENGINEERING', 'Running water or eyewash beside the work', 'ماء جارٍ أو دش عيون بجوار العمل'],
  ['ADMINISTRATIVE', 'Crew has read the safety data sheet', 'قرأ الفريق صحيفة بيانات السلامة'],
  ['PPE', 'Gloves and goggles that the data sheet names', 'القفاز والنظارة المذكوران في صحيفة البيانات']
]);
select private.add_factor_hazard('CHEMICALS', 'F-CHE-2', 5, array[
  'Overcome by vapour in a closed room', 'الإغماء من الأبخرة في غرفة مغلقة',
  'The vapour dulls the senses before anybody notices', 'الأبخرة تخدّر الحواس قبل أن ينتبه أحد'
], array[
  ['ELIMINATION', 'Coat or clean the part outdoors', 'ادهن القطعة أو نظّفها في الهواء الطلق'],
  ['ENGINEERING', 'Fan that blows fresh air through the room', 'مروحة تدفع هواءً نقيًا عبر الغرفة'],
  ['ADMINISTRATIVE', 'Somebody at the door keeps talking to them', 'شخص عند الباب يكلّم من في الداخل باستمرار'],
  ['PPE', 'Mask with a fresh filter for this vapour', 'قناع بفلتر جديد مناسب لهذه الأبخرة']
]);

select private.add_factor_hazard('VIBRATION', 'F-VIB-1', 4, array[
  'Fingers stay white and numb for life', 'ابيضاض الأصابع وخدرها مدى الحياة',
  'Breakers, grinders and compactors damage nerves over months', 'الدقاقات والصواريخ والدكاكات تتلف الأعصاب خلال شهور'
], array[
  ['SUBSTITUTION', 'Breaker on a machine instead of in the hand', 'دقاق على معدة بدل الدقاق اليدوي'],
  ['ENGINEERING', 'Damped handles and sharp bits', 'مقابض ماصة للاهتزاز وأزاميل حادة'],
  ['ADMINISTRATIVE', 'Take turns, and count the minutes at the trigger', 'تناوبوا واحسبوا دقائق التشغيل الفعلي'],
  ['ADMINISTRATIVE', 'Tingling fingers: doctor before the next shift', 'تنميل الأصابع: الطبيب قبل الوردية التالية']
]);
select private.add_factor_hazard('VIBRATION', 'F-VIB-2', 3, array[
  'Back damaged by a shaking seat', 'تضرر الظهر من اهتزاز المقعد',
  'Hours on rollers, dumpers and rough ground wear the spine', 'ساعات على الهراسات والقلابات والأرض الوعرة ترهق العمود الفقري'
], array[
  ['ENGINEERING', 'Haul roads graded before they turn to waves', 'سوِّ طرق النقل قبل أن تتموج'],
  ['ENGINEERING', 'Sprung seat set to the weight of the driver', 'مقعد بزنبركات مضبوط على وزن السائق'],
  ['ADMINISTRATIVE', 'Drivers change machines during the shift', 'يبدّل السائقون المعدات خلال الوردية']
]);

select private.add_factor_hazard('HOT_SURFACES', 'F-HOT-1', 4, array[
  'Hot bitumen sticks to the skin', 'التصاق البيتومين الساخن بالجلد',
  'It goes on burning until it has cooled down', 'يستمر في الحرق حتى يبرد'
], array[
  ['SUBSTITUTION', 'Membrane that is laid cold', 'لفائف عزل تُركب على البارد'],
  ['ENGINEERING', 'Kettle with a lid, filled to three quarters', 'غلاية بغطاء مملوءة إلى ثلاثة أرباعها'],
  ['ADMINISTRATIVE', 'Cool it under water, leave it on the skin', 'برّده بالماء واتركه على الجلد'],
  ['PPE', 'Long gauntlets, trousers over the boots', 'قفاز طويل والبنطال فوق الحذاء']
]);
select private.add_factor_hazard('HOT_SURFACES', 'F-HOT-2', 5, array[
  'Scalded by steam or hot water', 'حرق من بخار أو ماء ساخن',
  'Steam cannot be seen where it leaves the pipe', 'البخار لا يُرى عند خروجه من الماسورة'
], array[
  ['ELIMINATION', 'Steam line shut, drained and cold', 'خط البخار مغلق ومصرّف وبارد'],
  ['ENGINEERING', 'Two closed valves with an open drain between', 'محبسان مغلقان وبينهما تصريف مفتوح'],
  ['ADMINISTRATIVE', 'Loosen the flange bolts on the far side first', 'فك مسامير الفلانشة البعيدة عنك أولًا'],
  ['PPE', 'Face shield and waterproof suit', 'واقي وجه وبدلة مقاومة للماء']
]);
select private.add_factor_hazard('HOT_SURFACES', 'F-HOT-3', 3, array[
  'Touching a hot pipe, exhaust or weld', 'ملامسة ماسورة أو عادم أو لحام ساخن',
  'Metal does not show that it is hot', 'المعدن لا يبدو عليه أنه ساخن'
], array[
  ['ELIMINATION', 'Let it cool before anyone works beside it', 'انتظر حتى يبرد قبل أن يعمل أحد بجواره'],
  ['ENGINEERING', 'Lagging or a mesh over hot parts', 'عزل أو شبك فوق الأجزاء الساخنة'],
  ['PPE', 'Heat-resistant gloves and long sleeves', 'قفاز مقاوم للحرارة وأكمام طويلة']
]);

select private.add_factor_hazard('LIGHTING', 'F-LIG-1', 5, array[
  'Step over an edge or into a hole in the dark', 'خطوة في الظلام إلى حافة أو حفرة',
  'Shadows hide openings from people who know the way', 'الظل يخفي الفتحات حتى عمن يعرف الطريق'
], array[
  ['ELIMINATION', 'Work near edges by daylight only', 'العمل قرب الحواف نهارًا فقط'],
  ['ENGINEERING', 'Lamps along the way, not only at the work', 'إضاءة على طول الطريق لا في مكان العمل فقط'],
  ['ENGINEERING', 'Battery lamps that stay on in a power cut', 'كشافات ببطارية تبقى مضاءة عند انقطاع الكهرباء'],
  ['PPE', 'Head torch for everybody', 'كشاف رأس لكل شخص']
]);
select private.add_factor_hazard('LIGHTING', 'F-LIG-2', 5, array[
  'Not seen by a driver at night', 'سائق لا يرى العاملين ليلًا',
  'Dark clothes, dust and glare hide people from drivers', 'الملابس الداكنة والغبار والوهج تخفي الناس عن السائقين'
], array[
  ['ENGINEERING', 'Light towers that shine away from drivers', 'أبراج إضاءة لا تبهر السائقين'],
  ['ADMINISTRATIVE', 'Nobody on foot where machines work at night', 'لا مشاة حيث تعمل المعدات ليلًا'],
  ['PPE', 'Clean reflective strips on chest, arms and legs', 'شرائط عاكسة نظيفة على الصدر والذراعين والساقين']
]);

select private.add_factor_hazard('MANUAL_LOADS', 'F-MAN-1', 3, array[
  'Back injured by lifting', 'إصابة الظهر عند رفع الأحمال',
  'The load is heavy, far from the body or lifted all day', 'الحمل ثقيل أو بعيد عن الجسم أو يتكرر رفعه طوال اليوم'
], array[
  ['ELIMINATION', 'Have it set down where it is needed', 'أنزل المواد حيث تُستخدم'],
  ['SUBSTITUTION', 'Smaller bags and lighter pieces', 'أكياس أصغر وقطع أخف'],
  ['ENGINEERING', 'Trolley, hoist or a table at hip height', 'عربة أو ونش أو طاولة بارتفاع الخصر'],
  ['ADMINISTRATIVE', 'Two people for what one cannot hold easily', 'شخصان لما لا يحمله واحد بسهولة']
]);
select private.add_factor_hazard('MANUAL_LOADS', 'F-MAN-2', 4, array[
  'Fingers or feet crushed under a load', 'انحشار الأصابع أو القدم تحت الحمل',
  'It slips, or one person lets go too early', 'ينزلق الحمل أو يتركه أحد الحاملين مبكرًا'
], array[
  ['ENGINEERING', 'Battens on the floor, so that fingers come out', 'عروق خشب على الأرض لإخراج الأصابع'],
  ['ADMINISTRATIVE', 'One person gives the word to lift and to lower', 'شخص واحد يعطي إشارة الرفع والإنزال'],
  ['PPE', 'Safety shoes, and gloves that grip', 'حذاء أمان وقفاز لا ينزلق']
]);

select private.add_factor_hazard('BIOLOGICAL', 'F-BIO-1', 5, array[
  'Infection from sewage or floodwater', 'عدوى من مياه الصرف أو الفيضان',
  'Germs enter through cuts, eyes and unwashed hands', 'تدخل الجراثيم عبر الجروح والعين والأيدي غير المغسولة'
], array[
  ['ELIMINATION', 'Have it pumped out and rinsed before the work', 'اسحب المياه الملوثة واشطف المكان قبل العمل'],
  ['ENGINEERING', 'Wash place with soap at the way out', 'مغسلة وصابون عند المخرج'],
  ['ADMINISTRATIVE', 'Cuts covered, vaccinations up to date', 'الجروح مغطاة والتطعيمات سارية'],
  ['PPE', 'Waterproof gloves and boots, face shield', 'قفاز وحذاء مقاومان للماء وواقي وجه']
]);
select private.add_factor_hazard('BIOLOGICAL', 'F-BIO-2', 4, array[
  'Lungs infected by droppings or mould', 'عدوى الرئة من مخلفات الطيور أو العفن',
  'Scraping and sweeping throws the germs into the air', 'الكشط والكنس يثيران الجراثيم في الهواء'
], array[
  ['ENGINEERING', 'Soak droppings and mould before scraping', 'بلّل المخلفات والعفن جيدًا قبل كشطهما'],
  ['ADMINISTRATIVE', 'Bag it at once, and keep others out', 'ضعها في أكياس فورًا وأبعد الآخرين'],
  ['PPE', 'Fine-dust mask, overall and gloves', 'قناع للغبار الدقيق وأفرول وقفاز']
]);
select private.add_factor_hazard('BIOLOGICAL', 'F-BIO-3', 4, array[
  'Pricked by a used needle', 'وخزة إبرة مستعملة',
  'Needles lie in rubbish, ceilings and public toilets', 'توجد الإبر في القمامة والأسقف ودورات المياه العامة'
], array[
  ['ENGINEERING', 'Tongs and a hard box for needles', 'ملقط وصندوق صلب للإبر'],
  ['ADMINISTRATIVE', 'Never reach in blind or press a bag down', 'لا تمد يدك حيث لا ترى ولا تضغط الأكياس'],
  ['ADMINISTRATIVE', 'Pricked: wash with soap, doctor within the hour', 'بعد الوخزة: ماء وصابون، والطبيب خلال ساعة']
]);

select private.add_factor_hazard('FALLING_OBJECTS', 'F-FAL-1', 5, array[
  'Hit by something dropped from above', 'ضربة من جسم سقط من أعلى',
  'A spanner from the third floor goes through a helmet', 'مفتاح يسقط من الدور الثالث يخترق الخوذة'
], array[
  ['ELIMINATION', 'Nobody below while work goes on above', 'لا أحد في الأسفل ما دام العمل جاريًا في الأعلى'],
  ['ENGINEERING', 'Nets and toe boards, tools on a cord', 'شباك وألواح قدم وأدوات مربوطة بحبل'],
  ['ENGINEERING', 'Roofed way to each entrance', 'ممر مسقوف إلى كل مدخل'],
  ['PPE', 'Helmet on and its strap fastened', 'خوذة على الرأس ورباطها مشدود']
]);
select private.add_factor_hazard('FALLING_OBJECTS', 'F-FAL-2', 5, array[
  'Buried under a stack that topples', 'انهيار رصة مواد على شخص',
  'Boards, panels and pipes slide when one is pulled out', 'تنزلق الألواح والمواسير عند سحب واحدة منها'
], array[
  ['ENGINEERING', 'Upright panels strapped to a rack', 'الألواح القائمة مربوطة إلى حامل'],
  ['ENGINEERING', 'Low stacks on level ground, pipes wedged', 'رصات منخفضة على أرض مستوية ومواسير بخوابير'],
  ['ADMINISTRATIVE', 'Take from the top, and cut straps from the side', 'خذ من أعلى الرصة واقطع الأربطة من جانبها']
]);

select private.add_factor_hazard('FLYING_PARTICLES', 'F-PAR-1', 4, array[
  'Splinter in the eye', 'شظية في العين',
  'Grinding, chipping and nailing throw them in every direction', 'التجليخ والتكسير والتسمير تقذفها في كل اتجاه'
], array[
  ['ENGINEERING', 'Screen between the work and everybody else', 'ساتر بين العمل وبقية الناس'],
  ['ADMINISTRATIVE', 'Helpers wear goggles as well', 'المساعدون أيضًا يلبسون النظارة'],
  ['PPE', 'Tight goggles with a face shield over them', 'نظارة محكمة وفوقها واقي وجه']
]);
select private.add_factor_hazard('FLYING_PARTICLES', 'F-PAR-2', 5, array[
  'Grinding disc bursts', 'تطاير شظايا قرص الصاروخ',
  'Pieces of it hit the face or the throat', 'تصيب قطعه الوجه أو الرقبة'
], array[
  ['ENGINEERING', 'Guard on, and a disc rated for the speed', 'الواقي مركب والقرص مناسب لسرعة الصاروخ'],
  ['ADMINISTRATIVE', 'Dropped, wet or expired discs are broken up', 'كسّر كل قرص سقط أو ابتل أو انتهت صلاحيته'],
  ['ADMINISTRATIVE', 'New disc runs for a minute, nobody in line', 'شغّل القرص الجديد دقيقة ولا أحد في اتجاهه'],
  ['PPE', 'Face shield that also covers the throat', 'واقي وجه يغطي الرقبة أيضًا']
]);

select private.add_factor_hazard('ARC_RADIATION', 'F-ARC-1', 3, array[
  'Passers-by blinded by the welding flash', 'وميض اللحام يصيب عيون المارة',
  'The pain comes hours later, at night', 'يأتي الألم بعد ساعات، في الليل'
], array[
  ['ENGINEERING', 'Welding curtains on every open side', 'ستائر لحام في كل جهة مفتوحة'],
  ['ADMINISTRATIVE', 'Call out before striking the arc', 'نبّه بصوت عالٍ قبل إشعال القوس'],
  ['PPE', 'Welding mask of the right shade, helper too', 'قناع لحام بالدرجة المناسبة، وللمساعد أيضًا']
]);
select private.add_factor_hazard('ARC_RADIATION', 'F-ARC-2', 3, array[
  'Skin burnt by the arc', 'احتراق الجلد من قوس اللحام',
  'Bright metal throws the rays back under the mask', 'المعدن اللامع يعكس الأشعة إلى ما تحت القناع'
], array[
  ['ENGINEERING', 'Dull, dark surfaces around the welding place', 'أسطح داكنة غير لامعة حول مكان اللحام'],
  ['ADMINISTRATIVE', 'Mask and sleeves down for the shortest weld too', 'القناع والأكمام في مكانها حتى لأقصر لحام'],
  ['PPE', 'Collar closed, no skin bare at neck and wrists', 'ياقة مغلقة ولا جلد مكشوف عند الرقبة والمعصم']
]);

select private.add_factor_hazard('WELDING_FUMES', 'F-FUM-1', 4, array[
  'Lungs harmed by welding smoke', 'تضرر الرئتين من دخان اللحام',
  'Zinc, paint and stainless steel make it worse', 'الزنك والدهان والاستانلس تزيده سوءًا'
], array[
  ['ELIMINATION', 'Strip the coating a hand wide around the weld', 'أزل الطلاء بعرض كف حول موضع اللحام'],
  ['ENGINEERING', 'Extraction arm beside the weld', 'ذراع شفط بجوار موضع اللحام'],
  ['ADMINISTRATIVE', 'No chlorinated degreaser on metal that is welded', 'لا مزيل شحوم مكلور على معدن سيُلحم'],
  ['PPE', 'Welding mask with a fan and a filter', 'قناع لحام بمروحة وفلتر']
]);
select private.add_factor_hazard('WELDING_FUMES', 'F-FUM-2', 5, array[
  'Shielding gas takes the place of the air', 'غاز اللحام يحل محل الهواء',
  'Argon and carbon dioxide gather in tanks and pits without a smell', 'يتجمع الأرجون وثاني أكسيد الكربون في الخزانات والحفر بلا رائحة'
], array[
  ['ENGINEERING', 'Fresh air blown in for as long as they weld', 'هواء نقي يُدفع إلى الداخل طوال اللحام'],
  ['ADMINISTRATIVE', 'Shut the gas at the cylinder in each break', 'أغلق الغاز من الأسطوانة في كل راحة'],
  ['ADMINISTRATIVE', 'Oxygen meter on the collar of the welder', 'جهاز أكسجين على ياقة عامل اللحام']
]);

select private.add_factor_hazard('NOISE', 'F-NOI-1', 4, array[
  'Hearing lost for good', 'فقدان السمع بلا رجعة',
  'Where people must shout at arm''s length, the ear is being damaged', 'حيث يصيح الناس ليُسمعوا على بُعد ذراع تتلف الأذن'
], array[
  ['SUBSTITUTION', 'Press or cut instead of hammering', 'اكبس أو اقطع بدل الطرق'],
  ['ENGINEERING', 'Generator and compressor behind a wall', 'المولد والضاغط خلف جدار'],
  ['ADMINISTRATIVE', 'Loud work when the fewest people are there', 'العمل الصاخب حين يقل الناس'],
  ['PPE', 'Ear protection on before the noise begins', 'واقي الأذن قبل أن تبدأ الضوضاء']
]);
select private.add_factor_hazard('NOISE', 'F-NOI-2', 5, array[
  'Warning or horn not heard', 'عدم سماع التحذير أو البوق',
  'Engines and ear protection drown the shout that would have saved someone', 'المحركات وواقي الأذن تطغى على صيحة كانت ستنقذ شخصًا'
], array[
  ['ENGINEERING', 'Flashing lamp beside the siren', 'مصباح وامض بجوار صفارة الإنذار'],
  ['ADMINISTRATIVE', 'Hand signals agreed before the work', 'إشارات يد متفق عليها قبل العمل'],
  ['ADMINISTRATIVE', 'Engines off while instructions are given', 'المحركات مطفأة أثناء إعطاء التعليمات']
]);

select private.add_factor_hazard('DUST', 'F-DUS-1', 5, array[
  'Stone or cement dust scars the lungs', 'غبار الحجر أو الأسمنت يترك ندوبًا في الرئة',
  'The finest dust stays in the lungs, and breath gets shorter for years', 'أدق الغبار يبقى في الرئة ويضيق النفَس سنوات'
], array[
  ['SUBSTITUTION', 'Ready-mixed or wet material instead of powder', 'مواد مخلوطة جاهزة أو رطبة بدل البودرة'],
  ['ENGINEERING', 'Water or suction at the cutting tool', 'ماء أو شفط عند أداة القطع'],
  ['ADMINISTRATIVE', 'Wet the floor or vacuum it, no dry sweeping', 'رُش الأرض أو اشفطها، ولا كنس جاف'],
  ['PPE', 'Fine-dust mask on a shaved face', 'قناع للغبار الدقيق على وجه حليق']
]);
select private.add_factor_hazard('DUST', 'F-DUS-2', 5, array[
  'Cloud of fine dust explodes', 'انفجار سحابة غبار ناعم',
  'Flour, sugar, wood or aluminium dust meets one spark', 'غبار دقيق أو سكر أو خشب أو ألومنيوم مع شرارة واحدة'
], array[
  ['ENGINEERING', 'Vacuum that is made for explosive dust', 'مكنسة شفط مخصصة للغبار القابل للانفجار'],
  ['ADMINISTRATIVE', 'No flame or grinder until the dust is gone', 'لا لهب ولا صاروخ قبل إزالة الغبار'],
  ['ADMINISTRATIVE', 'Never blow dust off beams with air', 'لا تنفخ الغبار عن الكمرات بالهواء']
]);

select private.add_factor_hazard('FIRE', 'F-FIR-1', 5, array[
  'Fire cuts off the way out', 'حريق يقطع طريق الخروج',
  'Packaging, timber and insulation fill a floor with smoke in two minutes', 'التغليف والأخشاب والعزل تملأ الدور بالدخان في دقيقتين'
], array[
  ['ELIMINATION', 'Rubbish and packaging out every evening', 'أخرج المخلفات والتغليف كل مساء'],
  ['ENGINEERING', 'Two ways out, both lit and free', 'مخرجان مضاءان وخاليان'],
  ['ENGINEERING', 'Extinguisher and alarm on each floor', 'طفاية وإنذار في كل دور'],
  ['ADMINISTRATIVE', 'Smoking only at the marked place', 'التدخين في المكان المخصص فقط']
]);
select private.add_factor_hazard('FIRE', 'F-FIR-2', 5, array[
  'Battery bursts into flames', 'اشتعال بطارية فجأة',
  'Damaged lithium batteries burn while they charge and fill the room with poison', 'بطاريات الليثيوم التالفة تشتعل أثناء الشحن وتملأ الغرفة بالسموم'
], array[
  ['ELIMINATION', 'Dented or swollen batteries off the site', 'أخرج من الموقع كل بطارية منبعجة أو منتفخة'],
  ['ENGINEERING', 'Charge in a metal cabinet or outdoors', 'اشحن في خزانة معدنية أو في الخارج'],
  ['ADMINISTRATIVE', 'No charging overnight or beside beds', 'لا شحن طوال الليل ولا بجوار أماكن النوم']
]);

select private.add_factor_hazard('ELECTRICITY', 'F-ELE-1', 5, array[
  'Shock from a damaged tool or cable', 'صعق من أداة أو كابل تالف',
  'Wet ground and sweat make a small fault deadly', 'الأرض المبتلة والعرق يجعلان العطل الصغير قاتلًا'
], array[
  ['SUBSTITUTION', 'Battery tools where it is wet', 'أدوات ببطارية حيث توجد رطوبة'],
  ['ENGINEERING', 'Earth-leakage breaker on each site socket', 'قاطع تسريب أرضي لكل مقبس في الموقع'],
  ['ENGINEERING', 'Cables hung up, out of water and traffic', 'كابلات معلقة بعيدًا عن الماء والمركبات'],
  ['ADMINISTRATIVE', 'Taped cable: out of use until repaired', 'كابل ملفوف بشريط: خارج الاستعمال حتى يُصلح']
]);
select private.add_factor_hazard('ELECTRICITY', 'F-ELE-2', 5, array[
  'Drill or nail meets a hidden cable', 'مثقاب أو مسمار يصيب كابلًا مخفيًا',
  'Live cables run unseen in walls, floors and ceilings', 'كابلات مكهربة لا تُرى في الجدران والأرضيات والأسقف'
], array[
  ['ELIMINATION', 'Circuits of the room off, with a lock on them', 'دوائر الغرفة مفصولة وعليها قفل'],
  ['ENGINEERING', 'Depth stop on the drill', 'محدد عمق على المثقاب'],
  ['ADMINISTRATIVE', 'Search the wall with a cable detector first', 'افحص الحائط بكاشف الكابلات أولًا'],
  ['ADMINISTRATIVE', 'No holes above or below sockets and switches', 'لا ثقوب فوق المقابس والمفاتيح ولا تحتها']
]);
select private.add_factor_hazard('ELECTRICITY', 'F-ELE-3', 5, array[
  'Overloaded extension catches fire', 'احتراق وصلة كهرباء محملة فوق طاقتها',
  'A cable that is rolled up cannot cool', 'الكابل الملفوف على بكرته لا يبرد'
], array[
  ['ENGINEERING', 'Breaker no stronger than the cable', 'قاطع لا يتجاوز تحمل الكابل'],
  ['ADMINISTRATIVE', 'Unroll the whole cable before use', 'افرد الكابل كله قبل استعماله'],
  ['ADMINISTRATIVE', 'Never plug one extension into another', 'لا توصّل وصلة كهرباء بأخرى']
]);

select private.add_factor_hazard('WATER', 'F-WAT-1', 5, array[
  'Falls into the water and drowns', 'السقوط في الماء والغرق',
  'Boots and tools pull down even good swimmers', 'الحذاء والأدوات تسحب إلى الأسفل حتى من يجيد السباحة'
], array[
  ['ENGINEERING', 'Guardrail along the water, ladder down into it', 'درابزين على حافة الماء وسلم ينزل إليه'],
  ['ENGINEERING', 'Life ring with a line in sight of the work', 'طوق نجاة بحبل على مرأى من العمل'],
  ['ADMINISTRATIVE', 'Nobody alone at the water, rescue boat ready', 'لا أحد وحده عند الماء، وقارب الإنقاذ جاهز'],
  ['PPE', 'Life jacket, worn and closed', 'سترة نجاة ملبوسة ومغلقة']
]);
select private.add_factor_hazard('WATER', 'F-WAT-2', 5, array[
  'Boat or pontoon capsizes', 'انقلاب قارب أو عوامة',
  'Too many people or a load on one side', 'ركاب أكثر من اللازم أو حمل في جهة واحدة'
], array[
  ['ENGINEERING', 'Permitted people and load painted on the boat', 'عدد الركاب والحمولة مكتوبان على القارب'],
  ['ADMINISTRATIVE', 'Wind and waves at which boats stay ashore', 'حد للرياح والموج تبقى عنده القوارب على الشاطئ'],
  ['ADMINISTRATIVE', 'Names of all on board kept ashore', 'أسماء كل من على القارب محفوظة على الشاطئ']
]);

select private.add_factor_hazard('WEATHER', 'F-WEA-1', 5, array[
  'Wind throws sheets, loads or fences', 'الرياح تقذف ألواحًا أو أحمالًا أو أسوارًا',
  'One gust is enough for a loose sheet or a covered fence', 'تكفي هبّة واحدة للوح سائب أو سور مغطى'
], array[
  ['ENGINEERING', 'Loose material tied down or weighted', 'المواد السائبة مربوطة أو عليها أثقال'],
  ['ADMINISTRATIVE', 'Wind meter on site, with a speed to stop at', 'مقياس رياح في الموقع وسرعة يتوقف عندها العمل'],
  ['ADMINISTRATIVE', 'Forecast read out at the start of the shift', 'اقرأ توقعات الطقس على الفريق في بداية الوردية']
]);
select private.add_factor_hazard('WEATHER', 'F-WEA-2', 5, array[
  'Struck by lightning', 'صاعقة تصيب شخصًا',
  'It strikes cranes, roofs and open ground before the rain arrives', 'تضرب الأوناش والأسطح والأرض المكشوفة قبل وصول المطر'
], array[
  ['ENGINEERING', 'Shelter in a solid building or a closed vehicle', 'مأوى في مبنى صلب أو مركبة مغلقة'],
  ['ADMINISTRATIVE', 'Thunder heard: down from roofs and cranes', 'سُمع الرعد: انزلوا من الأسطح والأوناش'],
  ['ADMINISTRATIVE', 'Resume 30 minutes after the last thunder', 'استأنف بعد آخر رعد بنصف ساعة']
]);
select private.add_factor_hazard('WEATHER', 'F-WEA-3', 5, array[
  'Flash flood in a dry valley', 'سيل مفاجئ في وادٍ جاف',
  'Rain far away fills the valley within minutes', 'مطر بعيد يملأ الوادي في دقائق'
], array[
  ['ELIMINATION', 'No offices, stores or parking in the valley bed', 'لا مكاتب ولا مخازن ولا مواقف في بطن الوادي'],
  ['ADMINISTRATIVE', 'Somebody upstream who warns by radio', 'شخص أعلى الوادي ينبّه باللاسلكي'],
  ['ADMINISTRATIVE', 'Never drive through running water', 'لا تعبر المياه الجارية بمركبة']
]);

select private.add_factor_hazard('HEAT', 'F-HEA-1', 5, array[
  'Heat stroke at work', 'ضربة حرارة أثناء العمل',
  'Confused speech and hot skin mean that the body must be cooled within minutes', 'الكلام المشوش والجلد الساخن يعنيان أن الجسم يحتاج إلى تبريد خلال دقائق'
], array[
  ['ELIMINATION', 'Heavy work in the early morning', 'العمل الشاق في الصباح الباكر'],
  ['ENGINEERING', 'Shade and cold water beside the work', 'ظل وماء بارد بجوار العمل'],
  ['ADMINISTRATIVE', 'A cup of water every 20 minutes', 'كوب ماء كل ثلث ساعة'],
  ['ADMINISTRATIVE', 'Short days for everybody in their first week', 'ساعات أقصر لكل شخص في أسبوعه الأول'],
  ['ADMINISTRATIVE', 'Collapsed: call for help, soak with water, fan', 'انهار شخص: اطلب النجدة وبلّله بالماء وهوِّ عليه']
]);
select private.add_factor_hazard('HEAT', 'F-HEA-2', 5, array[
  'Fainting at an edge or a machine', 'الإغماء قرب حافة أو معدة',
  'Thirst slows the mind long before somebody falls', 'العطش يبطئ الذهن قبل السقوط بوقت طويل'
], array[
  ['ENGINEERING', 'Cooled cab or cooled place for breaks', 'كابينة مكيفة أو مكان مبرد للراحة'],
  ['ADMINISTRATIVE', 'Work in pairs who watch each other', 'العمل مثنى، كل واحد ينتبه للآخر'],
  ['ADMINISTRATIVE', 'Dizzy or cramped: into the shade, no blame', 'دوخة أو تقلص: إلى الظل دون لوم']
]);

select private.add_factor_hazard('SLIPS_TRIPS', 'F-SLI-1', 3, array[
  'Slipping on a wet or dusty floor', 'الانزلاق على أرض مبتلة أو متربة',
  'Water, oil, mud or fine sand lies on smooth ground', 'ماء أو زيت أو طين أو رمل ناعم على أرض ملساء'
], array[
  ['ENGINEERING', 'Drain, mat or gritted surface where it is wet', 'تصريف أو فرشة أو سطح خشن حيث توجد مياه'],
  ['ADMINISTRATIVE', 'Whoever spills it wipes it up', 'من سكب شيئًا يمسحه'],
  ['PPE', 'Shoes with a deep, clean sole', 'حذاء بنعل عميق ونظيف']
]);
select private.add_factor_hazard('SLIPS_TRIPS', 'F-SLI-2', 4, array[
  'Tripping over cables, rubble or steps', 'التعثر بكابلات أو مخلفات أو درجات',
  'A head or a hip hits concrete', 'يصطدم الرأس أو الحوض بالخرسانة'
], array[
  ['ENGINEERING', 'Cables and hoses overhead or along the wall', 'الكابلات والخراطيم معلقة أو بمحاذاة الحائط'],
  ['ENGINEERING', 'Ramp or painted edge at every small step', 'منحدر أو حافة ملونة عند كل درجة صغيرة'],
  ['ADMINISTRATIVE', 'Clear the walkways before each break', 'أخلِ الممرات قبل كل راحة']
]);
